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
        hub.Room.OnStartTutorial += flag =>
        {
            if (IsRoomFree) StartTutorial(flag);
        };
        hub.Room.OnTreeAction += (_, _) =>
        {
            if (IsRoomFree) StartTutorial(DueTip);
        };
        Observable.Merge(features.Quests.CloseObservable, menus.MainMenuClosedObservable)
            .Subscribe(_ => ReloadTutorialAsync().Forget(Gone)).AddTo(this);
    }

    /// <summary>
    /// The player reads a tip's pages, or answers the questions that follow them. False during a guide, which leads through other
    /// screens and may follow links.
    /// </summary>
    public bool IsReading { get; private set; }

    /// <summary>A tip waits for its next occasion if the player has opened a page meanwhile, or hidden the interface.</summary>
    bool IsRoomFree => !hub.Room.TapBlock && !hub.Room.IsHideUi && !LayerHandler.HasAnySublayer(LayerType.Middle);

    TutorialFlag DueTip => Service.Tutorial.GetPotCurrentState(menus.ActiveMenu.CanOpenInvite);

    /// <summary>The first tip that is due. None after a failure, which the player has seen: the room must go on without a tip then.</summary>
    public async Task<TutorialFlag> LoadDueTipAsync() =>
        await UserModel.Tutorial.LoadFlagIsDirtyAsync().WaitAsync(Gone).SucceedsAsync() ? DueTip : TutorialFlag.Unknwn;

    public void StartTutorial(TutorialFlag flag) => RunAsync(flag).Forget(Gone);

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
            TutorialFlag.ReleaseMemoriesPhoto or TutorialFlag.OpenMemoriesAlbum =>
                Start(new MemoriesProcess(Handlers, hub, features.Stories), guide => guide.Start(flag)),
            _ => null,
        };

        static T Start<T>(T guide, Action<T> start)
        {
            start(guide);
            return guide;
        }
    }

    /// <summary>Ends with the player's answer to the question that follows the tip. False if none has begun.</summary>
    async Task<bool> RunAsync(TutorialFlag flag)
    {
        if (flag == TutorialFlag.Unknwn) return false;

        hub.Footer.Deselect();
        hub.SetUiEnable(OrderReason.Operate);
        if (((IFinisher?)StartGuide(flag)?.AddTo(this) ?? Service.Tutorial.CreateTutorial(flag)) is not { } tip) return false;

        hub.Room.CurrentTutorial = flag;
        IsReading = tip is TipProcess;

        // Between two steps nothing covers the buttons, and a quick finger would hit one.
        if (IsReading) hub.SetInteractable(false);
        var isSeen = await tip.FinishObservable.FirstAsync(Gone);
        hub.SetInteractable(true);
        hub.Room.CurrentTutorial = TutorialFlag.Unknwn;

        if (isSeen) await UserModel.Tutorial.UpdateFlagAsync(flag).WaitAsync(Gone);
        if (FollowUps.TryGetValue(flag, out var offer) && await (await OpenAsync<PopupLayer>()).OfferAsync(offer.Body, offer.Confirm))
            offer.Go(this);
        IsReading = false;
        return true;
    }

    async Task ReloadTutorialAsync()
    {
        if (features.IsMainMenuOpen) return;

        var tip = await LoadDueTipAsync();
        if (IsRoomFree && await RunAsync(tip)) features.CheckReviewPopup();
    }
}
