namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;
using Varnel.Ostrel.Tutorial;

// The tips that introduce one feature after another, and what is offered after each.
partial class PotMainOperationScene
{
    /// <summary>The question after a tip, its button, and where that leads.</summary>
    static readonly Dictionary<TutorialFlag, (string Body, string Confirm, Action<PotMainOperationScene> Go)> FollowUps = new()
    {
        [TutorialFlag.OpenPeloraNote] = ("さっそく新しいノートを作ってみますか？", "はい", hub => hub.OnMenuButton(MainMenuType.NoteMyself)),
        [TutorialFlag.OpenPotLayout] = ("さっそく模様替えを行いますか?", "模様替えへ", hub => hub.OnMenuButton(MainMenuType.Potlayout)),
        [TutorialFlag.OpenMyWishList] = ("さっそくアイテムカタログで\nアイテムを探してみますか？", "はい", hub => hub.OnMenuButton(MainMenuType.Catalog)),
        [TutorialFlag.OpenMyDoubleList] = ("さっそくギフトを贈ってみますか？", "贈る", hub => hub.OnMenuButton(MainMenuType.GiftSend)),
        [TutorialFlag.OpenCoordinationBook] = ("さっそく着せ替えを行いますか？", "着せ替えへ", hub => hub.OnMenuButton(MainMenuType.Dressup)),
        [TutorialFlag.SearchProfile] = ("さっそくフレンドを探しますか？", "はい", hub => hub.OnMenuButton(MainMenuType.FriendSearch)),

        [TutorialFlag.EditProfile] = ("さっそくプロフィールを編集しますか？", "編集する", hub => hub.content.Profile.OpenWithEdit()),
        [TutorialFlag.Badge] = ("さっそくペローラノートで\n木の実の話題を探しますか？", "はい",
            hub => hub.SearchFruitNotes(hub.potOperator.TreeObject?.ItemId ?? "", searchText: "")),
    };

    /// <summary>The tip in progress, or <see cref="TutorialFlag.Unknwn"/>.</summary>
    public TutorialFlag CurrentTutorial { get; private set; }

    public bool IsTutorial => CurrentTutorial != TutorialFlag.Unknwn;

    /// <summary>One tip at a time. A flag that has no tip leaves none in progress.</summary>
    public void StartTutorial(TutorialFlag flag)
    {
        if (IsTutorial || flag == TutorialFlag.Unknwn) return;

        mainFooter.Deselect();
        SetUiEnable(OrderReason.Operate);
        if ((StartGuide(flag)?.AddTo(disposables) ?? Service.Tutorial.CreateTutorial(flag)) is not { } tip) return;

        CurrentTutorial = flag;
        potOperator.TapBlock = true;

        // Between two steps nothing covers the buttons, and a quick finger would hit one.
        if (tip is TipProcess) SetTakesTaps(false);
        tip.FinishObservable.Take(1).Subscribe(markDone => FinishTip(flag, markDone)).AddTo(disposables);
    }

    /// <summary>The room's tip waits for its next occasion if the player has opened a page meanwhile, or hidden the interface.</summary>
    void StartRoomTip(TutorialFlag flag)
    {
        if (!potOperator.IsHideUi && !LayerHandler.HasAnySublayer(LayerType.Middle)) StartTutorial(flag);
    }

    TutorialFlag DueTip() => Service.Tutorial.GetPotCurrentState(activeMenu.CanOpenInvite);

    /// <summary>Null for a tip that leads through no screens.</summary>
    AbstractHubGuide? StartGuide(TutorialFlag flag)
    {
        var hub = new HubControls(potOperator, mainFooter, header, hideButton);
        return flag switch
        {
            TutorialFlag.FirstQuest => Start(new OpenHeaderProcess(AppHandlers, hub), guide => guide.StartQuest(questHandler)),
            TutorialFlag.CreatableFruitBadge =>
                Start(new OpenHeaderProcess(AppHandlers, hub), guide => guide.StartBadgeCollection(content.FruitCollection)),
            TutorialFlag.SharingFruit => Start(new SharingFruitProcess(AppHandlers, hub), guide => guide.Start()),
            TutorialFlag.InviteOpen or TutorialFlag.InviteReceive =>
                Start(new InvitationProcess(AppHandlers, hub), guide => guide.Start(flag)),
            TutorialFlag.ReleaseMemoriesPhoto or TutorialFlag.OpenMemoriesAlbum =>
                Start(new MemoriesProcess(AppHandlers, hub, CreateStoriesHandler()), guide => guide.Start(flag)),
            _ => null,
        };

        static T Start<T>(T guide, Action<T> start)
        {
            start(guide);
            return guide;
        }
    }

    void FinishTip(TutorialFlag flag, bool markDone)
    {
        OfferFeatureAsync(flag).Forget(Gone);
        if (markDone) UserModel.Tutorial.UpdateFlagAsync(flag).Forget(Gone);
        CurrentTutorial = TutorialFlag.Unknwn;
        potOperator.TapBlock = false;
        SetTakesTaps(true);
    }

    void SetTakesTaps(bool takes) => header.Interactable = mainFooter.Interactable = hideButton.Interactable = takes;

    async Task OfferFeatureAsync(TutorialFlag flag)
    {
        if (!FollowUps.TryGetValue(flag, out var offer)) return;
        if (flag == TutorialFlag.EditProfile) await UserModel.Tutorial.UpdateFlagAsync(flag);

        if (await OfferAsync(offer.Body, offer.Confirm)) offer.Go(this);
    }

    /// <summary>Starts the tip that is due; false if there is none. A player who has hidden the interface isn't disturbed.</summary>
    bool UpdateTutorial()
    {
        if (IsTutorial || potOperator.IsHideUi) return false;

        StartTutorial(DueTip());
        return IsTutorial;
    }

    void ReloadTutorial() => ReloadTutorialAsync().Forget(Gone);

    async Task ReloadTutorialAsync()
    {
        if (!IsMainMenuOpen && await TryLoadTipsAsync() && UpdateTutorial()) CheckReviewPopup();
    }

    /// <summary>False after a failure, which the player has seen. The room must go on without a tip then.</summary>
    async Task<bool> TryLoadTipsAsync()
    {
        try
        {
            await UserModel.Tutorial.LoadFlagIsDirtyAsync().WaitAsync(Gone);
            return true;
        }
        catch (GrpcClientException)
        {
            return false;
        }
    }

    void CheckReviewPopup()
    {
        if (!IsMainMenuOpen) Service.Tutorial.TryOpenReviewPopup().Forget(Gone);
    }
}
