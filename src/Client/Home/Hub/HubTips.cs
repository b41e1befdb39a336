namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;
using Varnel.Ostrel.Tutorial;

/// <summary>Introduces one feature after another, each by a tip, and then offers to go there.</summary>
public sealed class HubTips : AbstractHandler
{
    /// <summary>The question after a tip, its button, and where that leads.</summary>
    static readonly Dictionary<TutorialFlag, (string Body, string Confirm, Action<HubTips> Go)> FollowUps = new()
    {
        [TutorialFlag.OpenPeloraNote] = ("さっそく新しいノートを作ってみますか？", "はい", To(MainMenuType.NoteMyself)),
        [TutorialFlag.OpenPotLayout] = ("さっそく模様替えを行いますか?", "模様替えへ", To(MainMenuType.Potlayout)),
        [TutorialFlag.OpenMyWishList] = ("さっそくアイテムカタログで\nアイテムを探してみますか？", "はい", To(MainMenuType.Catalog)),
        [TutorialFlag.OpenMyDoubleList] = ("さっそくギフトを贈ってみますか？", "贈る", To(MainMenuType.GiftSend)),
        [TutorialFlag.OpenCoordinationBook] = ("さっそく着せ替えを行いますか？", "着せ替えへ", To(MainMenuType.Dressup)),
        [TutorialFlag.SearchProfile] = ("さっそくフレンドを探しますか？", "はい", To(MainMenuType.FriendSearch)),

        [TutorialFlag.EditProfile] = ("さっそくプロフィールを編集しますか？", "編集する", tips => tips.features.Content.Profile.OpenWithEdit()),
        [TutorialFlag.Badge] = ("さっそくペローラノートで\n木の実の話題を探しますか？", "はい",
            tips => tips.features.SearchFruitNotes(tips.hub.Room.TreeObject?.ItemId ?? "", searchText: "")),
    };

    readonly HubControls hub;
    readonly HubFeatures features;
    readonly HubMenus menus;

    public HubTips(IAppHandlers handlers, HubControls hub, HubFeatures features, HubMenus menus) : base(handlers)
    {
        this.hub = hub;
        this.features = features;
        this.menus = menus;
        hub.Room.OnStartTutorial += flag => ExplainAsync(flag).Forget(Gone);
        // A tip would spoil the joy of the reward, so that of a first badge waits for the next arrival. The button to it doesn't.
        hub.Room.OnTreeAction += (_, _) => Service.Tutorial.FindFruitForBadge();
    }

    /// <summary>
    /// The player reads a tip's pages, or answers the questions that follow them. False during a guide, which leads through other
    /// screens and may follow links.
    /// </summary>
    public bool IsReading { get; private set; }

    /// <summary>The first tip that is due.</summary>
    public TutorialFlag DueTip => Service.Tutorial.GetPotCurrentState(menus.ActiveMenu.CanOpenInvite);

    /// <summary>One tip at a time. A flag that has no tip leaves none in progress.</summary>
    public void StartTutorial(TutorialFlag flag)
    {
        if (hub.Room.TapBlock || flag == TutorialFlag.Unknwn) return;
        if (flag == TutorialFlag.ReleaseMemoriesPhoto)
        {
            PointAtPhotosAsync().Forget(Gone);
            return;
        }

        hub.Footer.Deselect();
        hub.SetUiEnable(OrderReason.Operate);
        if ((StartGuide(flag)?.AddTo(this) ?? Service.Tutorial.CreateTutorial(flag)) is { } tip) FollowAsync(flag, tip).Forget(Gone);
    }

    static Action<HubTips> To(MainMenuType button) => tips => tips.features.OnMenuButton(button);

    /// <summary>Null for a tip that leads through no screens.</summary>
    AbstractHubGuide? StartGuide(TutorialFlag flag)
    {
        return flag switch
        {
            TutorialFlag.FirstQuest => Start(new OpenHeaderProcess(Handlers, hub), guide => guide.StartQuest(features.Quests)),
            TutorialFlag.CreatableFruitBadge =>
                Start(new OpenHeaderProcess(Handlers, hub), guide => guide.StartBadgeCollection(features.Content.FruitCollection)),
            TutorialFlag.SharingFruit => Start(new SharingFruitProcess(Handlers, hub), guide => guide.Start()),
            TutorialFlag.InviteOpen or TutorialFlag.InviteReceive =>
                Start(new InvitationProcess(Handlers, hub), guide => guide.Start(flag)),
            _ => null,
        };

        static T Start<T>(T guide, Action<T> start)
        {
            start(guide);
            return guide;
        }
    }

    async Task FollowAsync(TutorialFlag flag, IFinisher tip)
    {
        hub.Room.CurrentTutorial = flag;
        IsReading = tip is TipProcess;

        // Between two steps nothing covers the buttons, and a quick finger would hit one.
        if (IsReading) hub.SetInteractable(false);
        var isSeen = await tip.FinishObservable.FirstAsync(Gone);
        hub.SetInteractable(true);
        hub.Room.CurrentTutorial = TutorialFlag.Unknwn;

        if (isSeen) UserModel.Tutorial.UpdateFlagAsync(flag).Forget(Gone);
        await OfferFeatureAsync(flag);
        IsReading = false;
    }

    async Task OfferFeatureAsync(TutorialFlag flag)
    {
        if (!FollowUps.TryGetValue(flag, out var offer)) return;
        if (flag == TutorialFlag.EditProfile) await UserModel.Tutorial.UpdateFlagAsync(flag);

        var popup = await OpenAsync<PopupLayer>();
        if (await popup.OfferAsync(offer.Body, offer.Confirm)) offer.Go(this);
    }

    async Task PointAtPhotosAsync()
    {
        Service.Tutorial.MarkOffered(TutorialFlag.ReleaseMemoriesPhoto);
        (await OpenAsync<TutorialHint>(LayerType.Back)).Setup(
            "ペロリンが記念撮影をしていたようです\n<b>オモイデ</b>から見てみましょう", (Box?)hub.Footer.TabOf(FooterMenuType.Memories));
    }

    /// <summary>Explains what the room has just shown, unless the player is busy or has just been told something else.</summary>
    async Task ExplainAsync(TutorialFlag flag)
    {
        if (hub.Room.TapBlock || !hub.MayShowTip) return;
        var rest = new Leisure(LayerHandler, () => hub.MayShowTip, Gone);
        if (await UserModel.Tutorial.MayInterruptAsync(flag, isOpened: true, rest).WaitAsync(Gone)) StartTutorial(flag);
    }
}
