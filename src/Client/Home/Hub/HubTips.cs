namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;
using Varnel.Ostrel.Tutorial;

/// <summary>
/// Introduces one feature after another, each by a word in passing. A tap on that begins the whole tip, which then offers to go there.
/// </summary>
public sealed class HubTips : AbstractHandler
{
    /// <summary>What offers a tip, and the button to its feature. The others name their topic.</summary>
    static readonly Dictionary<TutorialFlag, (string Message, Func<HubControls, Node?> Target)> Offers = new()
    {
        [TutorialFlag.FirstQuest] =
            ("<b>クエスト</b>で遊べるようになりました！\nクリアしてzuを集めましょう", hub => hub.Header.GetButton(NoticeType.Quest)?.Node),
        [TutorialFlag.ReleaseMemoriesPhoto] =
            ("ペロリンが記念撮影をしていたようです\n<b>オモイデ</b>から見てみましょう", hub => hub.Footer.TabOf(FooterMenuType.Memories)),
        [TutorialFlag.OpenMemoriesAlbum] =
            ("みんなのフォトは<b>アルバム</b>で見られます", hub => hub.Footer.TabOf(FooterMenuType.Memories)),
        [TutorialFlag.EditProfile] =
            ("みんなにあなたのことを知ってもらいましょう\n<b>メニュー</b>からプロフィールを書けます", hub => hub.Footer.TabOf(FooterMenuType.MainMenu)),
        [TutorialFlag.CreatableFruitBadge] =
            ("木の実の<b>バッジ</b>が作れるようです", hub => hub.Header.GetButton(NoticeType.FruitCollection)?.Node),
        [TutorialFlag.SharingFruit] = ("ペロリンが<b>何か伝えたい</b>ようです", _ => null),
        // A tap on the open tab would close it.
        [TutorialFlag.InviteOpen] =
            ("<b>イベント</b>から友だちを招待すると\n<b>招待ボーナス</b>がもらえます",
                hub => hub.Footer.CurrentMenu == FooterMenuType.Active ? null : hub.Footer.TabOf(FooterMenuType.Active)),
        [TutorialFlag.InviteReceive] =
            ("誰かから<b>招待ボーナス</b>が届いています", hub => hub.Header.GetButton(NoticeType.InviteReceive)?.Node),
    };

    /// <summary>Those that the player has seen once they have been there.</summary>
    static readonly TutorialFlag[] seenThere = [TutorialFlag.FirstQuest, TutorialFlag.ReleaseMemoriesPhoto, TutorialFlag.OpenMemoriesAlbum];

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
        // Of what the room has just shown. Whoever is busy then hears of it another time.
        hub.Room.OnStartTutorial += flag =>
        {
            if (hub.MayShowTip) StartTutorial(flag);
        };
        // A tip would spoil the joy of the reward, so that of a first badge waits for the next arrival. The button to it doesn't.
        hub.Room.OnTreeAction += (_, _) => Service.Tutorial.FindFruitForBadge();
        features.Stories.GuideAskedObservable.Subscribe(_ => Follow(TutorialFlag.ReleaseMemoriesPhoto)).AddTo(this);
    }

    /// <summary>
    /// The player reads a tip's pages, or answers the questions that follow them. False during a guide, which leads through other
    /// screens and may follow links.
    /// </summary>
    public bool IsReading { get; private set; }

    /// <summary>The first tip that is due.</summary>
    public TutorialFlag DueTip => Service.Tutorial.GetPotCurrentState(menus.ActiveMenu.CanOpenInvite);

    public void StartTutorial(TutorialFlag flag)
    {
        if (!hub.Room.TapBlock && flag != TutorialFlag.Unknwn) OfferAsync(flag).Forget(Gone);
    }

    /// <summary>Begins a tip that the player has asked for.</summary>
    public void Follow(TutorialFlag flag) => FollowAsync(flag).Forget(Gone);

    static Action<HubTips> To(MainMenuType button) => tips => tips.features.OnMenuButton(button);

    async Task OfferAsync(TutorialFlag flag)
    {
        var topic = Service.Tutorial.CreateTutorial(flag)?.Topic;
        var (message, target) = Offers.GetValueOrDefault(flag, ($"<b>{topic}</b>のお話があります", _ => null));
        var hint = await OpenAsync<TutorialHint>(LayerType.Back);
        hint.Raise();
        // A hasty touch has sent the avatars off, and a guide would lock the room under their reward.
        hub.Room.PelorinOpeable.Skip(1).Where(reason => !reason.IsUiOpeable()).Subscribe(_ => hint.Close()).AddTo(hint);
        if (await hint.OfferAsync(message, target(hub) as Box)) await FollowAsync(flag);
        else if (Service.Tutorial.ComesAgain(flag, hint)) return;
        else if (seenThere.Contains(flag)) Service.Tutorial.MarkOffered(flag);
        else await UserModel.Tutorial.UpdateFlagAsync(flag);
    }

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

    /// <summary>One tip at a time. A flag that has no tip leaves none in progress.</summary>
    async Task FollowAsync(TutorialFlag flag)
    {
        hub.Footer.Deselect();
        hub.SetUiEnable(OrderReason.Operate);
        if (((IFinisher?)StartGuide(flag)?.AddTo(this) ?? Service.Tutorial.CreateTutorial(flag)) is not { } tip) return;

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
        var hasPhoto = flag == TutorialFlag.ReleaseMemoriesPhoto && Service.Tutorial.IsCompleted(flag);
        if (hasPhoto && !Service.Tutorial.IsCompleted(TutorialFlag.OpenMemoriesAlbum)) await OfferAsync(TutorialFlag.OpenMemoriesAlbum);
    }

    async Task OfferFeatureAsync(TutorialFlag flag)
    {
        if (!FollowUps.TryGetValue(flag, out var offer)) return;

        var popup = await OpenAsync<PopupLayer>();
        if (await popup.OfferAsync(offer.Body, offer.Confirm)) offer.Go(this);
    }
}
