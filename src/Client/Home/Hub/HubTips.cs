namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;
using Varnel.Ostrel.Tutorial;

/// <summary>Introduces one feature after another: by a word that points at its button, or by a tip, after which it offers to go there.</summary>
public sealed class HubTips : AbstractHandler
{
    /// <summary>What is only pointed at. The player may go there or go on.</summary>
    static readonly Dictionary<TutorialFlag, (string Message, Func<HubControls, Node?> Target)> Pointers = new()
    {
        [TutorialFlag.FirstQuest] =
            ("<b>クエスト</b>で遊べるようになりました！\nクリアしてzuを集めましょう", hub => hub.Header.GetButton(NoticeType.Quest)?.Node),
        [TutorialFlag.ReleaseMemoriesPhoto] =
            ("ペロリンが記念撮影をしていたようです\n<b>オモイデ</b>から見てみましょう", hub => hub.Footer.TabOf(FooterMenuType.Memories)),
        [TutorialFlag.EditProfile] =
            ("みんなにあなたのことを知ってもらいましょう\n<b>メニュー</b>からプロフィールを書けます", hub => hub.Footer.TabOf(FooterMenuType.MainMenu)),
        [TutorialFlag.CreatableFruitBadge] =
            ("たくさんの木の実が集まりました！\n<b>バッジ</b>が作れるようです", hub => hub.Header.GetButton(NoticeType.FruitCollection)?.Node),
        [TutorialFlag.SharingFruit] = ("ペロリンが<b>何か伝えたい</b>ようです\nタップして聞いてみましょう", _ => null),
        [TutorialFlag.InviteOpen] =
            ("まだ遊んでいない友だちを招待すると\n<b>招待ボーナス</b>がもらえます", hub => hub.Footer.TabOf(FooterMenuType.Active)),
        [TutorialFlag.InviteReceive] =
            ("誰かから<b>招待ボーナス</b>が届いています\n確認してみましょう", hub => hub.Header.GetButton(NoticeType.InviteReceive)?.Node),
    };

    /// <summary>The question after a tip, its button, and where that leads.</summary>
    static readonly Dictionary<TutorialFlag, (string Body, string Confirm, Action<HubTips> Go)> FollowUps = new()
    {
        [TutorialFlag.OpenPeloraNote] = ("さっそく新しいノートを作ってみますか？", "はい", To(MainMenuType.NoteMyself)),
        [TutorialFlag.OpenPotLayout] = ("さっそく模様替えを行いますか?", "模様替えへ", To(MainMenuType.Potlayout)),
        [TutorialFlag.OpenMyWishList] = ("さっそくアイテムカタログで\nアイテムを探してみますか？", "はい", To(MainMenuType.Catalog)),
        [TutorialFlag.OpenMyDoubleList] = ("さっそくギフトを贈ってみますか？", "贈る", To(MainMenuType.GiftSend)),
        [TutorialFlag.OpenCoordinationBook] = ("さっそく着せ替えを行いますか？", "着せ替えへ", To(MainMenuType.Dressup)),
        [TutorialFlag.SearchProfile] = ("さっそくフレンドを探しますか？", "はい", To(MainMenuType.FriendSearch)),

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

    /// <summary>The player reads a tip's pages, or answers the questions that follow them.</summary>
    public bool IsReading { get; private set; }

    /// <summary>The first tip that is due.</summary>
    public TutorialFlag DueTip => Service.Tutorial.GetPotCurrentState(menus.ActiveMenu.CanOpenInvite);

    /// <summary>One tip at a time. A flag that has no tip leaves none in progress.</summary>
    public void StartTutorial(TutorialFlag flag)
    {
        if (hub.Room.TapBlock || flag == TutorialFlag.Unknwn) return;
        if (Pointers.TryGetValue(flag, out var pointer))
        {
            PointAsync(flag, pointer.Message, pointer.Target(hub) as Box).Forget(Gone);
            return;
        }

        if (Service.Tutorial.CreateTutorial(flag) is { } tip) OfferTipAsync(flag, tip).Forget(Gone);
    }

    static Action<HubTips> To(MainMenuType button) => tips => tips.features.OnMenuButton(button);

    /// <summary>Whoever passes it by isn't asked again.</summary>
    async Task OfferTipAsync(TutorialFlag flag, TipProcess tip)
    {
        var hint = await OpenAsync<TutorialHint>(LayerType.Back);
        hint.Raise();
        if (await hint.OfferAsync($"<b>{tip.Topic}</b>のお話があります")) await FollowAsync(flag, tip);
        else await UserModel.Tutorial.UpdateFlagAsync(flag);
    }

    async Task FollowAsync(TutorialFlag flag, TipProcess tip)
    {
        hub.Footer.Deselect();
        hub.SetUiEnable(OrderReason.Operate);
        hub.Room.CurrentTutorial = flag;
        IsReading = true;

        // Between two steps nothing covers the buttons, and a quick finger would hit one.
        hub.SetInteractable(false);
        await tip.FinishObservable.FirstAsync(Gone);
        hub.SetInteractable(true);
        hub.Room.CurrentTutorial = TutorialFlag.Unknwn;

        UserModel.Tutorial.UpdateFlagAsync(flag).Forget(Gone);
        await OfferFeatureAsync(flag);
        IsReading = false;
    }

    async Task OfferFeatureAsync(TutorialFlag flag)
    {
        if (!FollowUps.TryGetValue(flag, out var offer)) return;

        var popup = await OpenAsync<PopupLayer>();
        if (await popup.OfferAsync(offer.Body, offer.Confirm)) offer.Go(this);
    }

    async Task PointAsync(TutorialFlag flag, string message, Box? target)
    {
        var hint = await OpenAsync<TutorialHint>(LayerType.Back);
        hint.Raise();
        hint.Setup(message, target);

        // The first two are seen once the player has been there.
        if (flag is TutorialFlag.FirstQuest or TutorialFlag.ReleaseMemoriesPhoto) Service.Tutorial.MarkOffered(flag);
        else await UserModel.Tutorial.UpdateFlagAsync(flag);
    }

    /// <summary>Explains what the room has just shown, unless the player is busy or has just been told something else.</summary>
    async Task ExplainAsync(TutorialFlag flag)
    {
        if (hub.Room.TapBlock || !hub.MayShowTip) return;
        var rest = new Leisure(LayerHandler, () => hub.MayShowTip, Gone);
        if (await UserModel.Tutorial.MayInterruptAsync(flag, isOpened: true, rest).WaitAsync(Gone)) StartTutorial(flag);
    }
}
