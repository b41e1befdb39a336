namespace Varnel.Ostrel.Home;

using Corvel.Scene;
using Varnel.Ostrel.Catalog;
using Varnel.Ostrel.Events;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Presents;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;
using Varnel.Ostrel.Settings;
using Varnel.Ostrel.Shop;
using Varnel.Ostrel.Visit;

/// <summary>The home hub: the interface over the own room, and the features that it opens. The room adds it to itself.</summary>
public sealed partial class PotMainOperationScene : AbstractScene
{
    public const string SchemeArgument = "scheme", OperatorArgument = "operator";

    /// <summary>The hub's subscriptions and feature handlers.</summary>
    readonly CompositeDisposable disposables = [];

    PotMainOperationModel model = null!;
    PotOperator potOperator = null!;
    CommonContentHandler content = null!;
    SettingHandler settingHandler = null!;
    AnnouncementHandler announcementHandler = null!;
    ItemHistoryHandler itemHistoryHandler = null!;
    GiftboxHandler giftboxHandler = null!;
    QuestHandler questHandler = null!;
    CatalogHandler? catalogHandler;
    ActiveMenuLoader activeMenu = null!;
    PotHeader header = null!;
    PotMainFooter mainFooter = null!;
    PotHideUIMenu hideButton = null!;
    string schemeParam = "";

    protected override async Task Load((string Key, object Value)[] args)
    {
        schemeParam = args.Last<string>(SchemeArgument) ?? SchemeParameter;
        potOperator = args.Last<PotOperator>(OperatorArgument)
            ?? throw new ArgumentException("The room's operator is missing", nameof(args));
        var openLockSetting = args.Last<bool>(PotScene.OpenLockSettingArgument);

        model = new(UserModel, ignoreTutorial: openLockSetting);
        await model.LoadAsync();
        CreateHandlers();
        WarmUpAsync().Forget(Gone);

        var unread = await announcementHandler.UnreadAnnouncementCountAsync();
        if (unread > 0)
        {
            var (imageUrls, itemIds) = announcementHandler.GetPopupAnnouncePreloadDetail();
            await PreloadAnnouncements(imageUrls, itemIds);
        }

        if (TemporaryData.Pop(TemporaryKey.FromTitleToPot, false) && unread <= Master.Setting.Memories?.PickupPhotoLimit)
            await CreateStoriesHandler().PreShootPickupPhoto();

        activeMenu = new(Network);
        await activeMenu.LoadAsync();
        await OpenInterfaceAsync();

        if (openLockSetting) settingHandler.OpenLockSetting();
    }

    protected override void Open() => ArriveAsync().Forget(Gone);

    protected override async Task Unload()
    {
        LayerHandler.Find<MainMenuLayer>()?.OnCloseAction(null);
        disposables.Dispose();
        await LayerHandler.ClearLayerAsync(LayerType.Back, LayerType.Middle);
        await base.Unload();
    }

    protected override void ApplicationFocus(AppFocusType type)
    {
        if (type == AppFocusType.Focus) UserModel.Notice.LoadAsync(force: false).Forget(Gone);
    }

    /// <summary>Fetches what the start-up announcements show, so that they open complete. What fails is left to them.</summary>
    public async Task PreloadAnnouncements(IReadOnlyList<string> imageUrls, IReadOnlyList<string> itemIds)
    {
        try
        {
            await AssetLoader.RawImage.PreloadAsync(imageUrls, Gone);
            if (itemIds.Count > 0) await ItemAssetsDownloadRequest(itemIds);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Error($"The announcements could not be preloaded: {failure}");
        }
    }

    void CreateHandlers()
    {
        content = new CommonContentHandler(AppHandlers, AssetLoader, SoundHandler, potOperator.TreeObject).AddTo(disposables);
        settingHandler = new SettingHandler(AppHandlers, SoundHandler.Volume, OnMenuButton).AddTo(disposables);
        announcementHandler = new AnnouncementHandler(AppHandlers, Service.DeepLinkAction).AddTo(disposables);
        itemHistoryHandler = new ItemHistoryHandler(AppHandlers).AddTo(disposables);
        settingHandler.NgWordSubject.Subscribe(_ => content.Note.OpenNgWordLayer()).AddTo(disposables);
        itemHistoryHandler.OpenProfileObservable.Subscribe(OpenProfile).AddTo(disposables);
        content.VoziShop.PurchasedObservable.Subscribe(_ => RefreshBanners()).AddTo(disposables);
        giftboxHandler = new GiftboxHandler(AppHandlers, itemHistoryHandler).AddTo(disposables);
        giftboxHandler.OpenProfileObservable.Subscribe(OpenProfile).AddTo(disposables);
        content.Present.OnOpenGiftBox = giftboxHandler.OpenGiftboxList;
        content.Present.UpdateItemObservable.Subscribe(_ => itemHistoryHandler.SendPresent()).AddTo(disposables);

        questHandler = new QuestHandler(AppHandlers).AddTo(disposables);
        questHandler.HintButtonObservable.Subscribe(hint => OnHintButton(hint.Type, hint.Text)).AddTo(disposables);
        questHandler.CloseObservable.Subscribe(_ => ReloadTutorial()).AddTo(disposables);

        Service.Tutorial.SetRandomVisitAction(() => Visit(VisitType.Random));
        disposables.Add(Disposable.Create(() => Service.Tutorial.SetRandomVisitAction(null)));

        CreateInviteHandlers();
    }

    /// <summary>Prepares what would stutter at its first use: the heaviest screens, lists of items, and the avatars' walking.</summary>
    Task WarmUpAsync() => Task.WhenAll(
        LayerHandler.PreloadAsync<InventoryLayer>(),
        LayerHandler.PreloadAsync<Friends.FriendListLayer>(),
        LayerHandler.PreloadAsync<QuestListLayer>(),
        WarmUp.AllCodeAsync(typeof(Friends.FriendModel)),
        WarmUp.CodeAsync(
            typeof(InventoryLayer), typeof(ItemSorting), typeof(LayoutGroup), typeof(Room.CellMap), typeof(QuestListLayer),
            typeof(Billing.VoziShopModel)));

    async Task OpenInterfaceAsync()
    {
        header = await OpenAsync<PotHeader>();
        header.Setup(UserModel.Notice, OnMenuButton);
        mainFooter = await OpenAsync<PotMainFooter>();
        hideButton = await OpenAsync<PotHideUIMenu>();

        Service.Header.ToastHeight.Subscribe(header.MakeRoomForToast).AddTo(disposables);
        hideButton.HideObservable.Subscribe(HideUi).AddTo(disposables);
        potOperator.PelorinOpeable.Skip(1).Subscribe(SetUiEnable).AddTo(disposables);
        Service.ItemGetAnimation.CloseRatioChangeBannerObservable.Subscribe(_ => RefreshBanners()).AddTo(disposables);

        mainFooter.Setup(UserModel.Notice, OnSelectFooterMenu, CloseSubFooter);
        UserModel.Account.LevelInfo.Subscribe(_ => mainFooter.UpdateContent(UserModel.Tutorial)).AddTo(disposables);
        mainFooter.SetSkin(await Service.EventSkin.GetCurrentFooterSkin());
    }

    /// <summary>Shows the first of the things that wait for the player, then lets the room live.</summary>
    async Task ArriveAsync()
    {
        if (model.TrialGachaResult is { } trial)
        {
            SceneHandler.LoadScene(SceneType.Shop, (ShopScene.TrialResultArgument, trial));
            return;
        }

        ListenToRoom();
        if (await TryLoadTipsAsync() && DueTip() is var tip and not TutorialFlag.Unknwn && !model.IgnoreTutorial)
        {
            StartSceneProcess(tutorial: true);
            StartTutorial(tip);
            return;
        }

        var hasAsked = await Service.Tutorial.FirstPotObservable(OnMenuButton, mainFooter, Gone);
        if (!hasAsked && !potOperator.Interrupt) await GreetAsync();

        // The end of the program ends a greeting too.
        if (Loop.IsRunning) StartSceneProcess(tutorial: false);
    }

    async Task GreetAsync()
    {
        if (schemeParam != "")
        {
            SchemeAction(schemeParam);
            return;
        }

        await CreateStoriesHandler().OpenPickupPhotoAsync();
        var isInShop = await content.VoziShop.OpenLimitedPopupAsync(model.TriggeredShopInfo);
        model.CrearTriggerShopInfo();

        if (!isInShop) await announcementHandler.OpenAnnouncementPopupAsync();
    }

    void ListenToRoom()
    {
        // The operator lives no longer than the hub does.
        potOperator.OnScreenTapEvent += OnScreenTapped;
        potOperator.OnTreeAction += OnTreeAction;
        potOperator.OnOpenProfile += OpenProfile;
        potOperator.OnOpenFriend += OpenFriend;
        potOperator.OnStartTutorial += StartRoomTip;
        potOperator.OnOpenWaterNote += tree => content.Note.OpenWaterNote(tree);
        potOperator.OnOpenHarvestNote += (tree, fruit) => content.Note.OpenHarvestNote(tree, fruit);
    }

    void StartSceneProcess(bool tutorial)
    {
        // The banners will bring the header out. It comes first, so that the toasts keep clear of it.
        var showsBanners = !tutorial && !potOperator.Interrupt;
        if (showsBanners) potOperator.PeepHeader();

        if (model.QuestProgress is { } quests) Service.QuestNotice.UpdateProgress(quests.Progress);
        potOperator.StartAction(tutorial);
        CheckNewItem();
        UserModel.OwnItem.AddSubject.Subscribe(_ => CheckNewItem()).AddTo(disposables);
        if (!showsBanners) return;

        mainFooter.SelectActiveMenu();
        if (UserModel.Tutorial.Completed) UserEventTracker.TrackEvent(UserEvent.GotoMyPot);
    }

    /// <summary>Marks dress-up and the layout editor while there are items that came after they were last opened.</summary>
    void CheckNewItem()
    {
        var opened = LocalData.GetFromJson<LatestUpdateTime>(LocalSaveKey.LatestUpdateTime);
        Mark(NoticeType.Dressup, opened.OpenDressup, ItemCategory.Fashion, ItemCategory.PelorinPerfume);
        Mark(NoticeType.PotLayout, opened.OpenPotLayout, ItemCategory.Pot);

        void Mark(NoticeType notice, long openedAt, params ItemCategory[] categories)
        {
            if (!UserModel.Notice.Exists(notice) && openedAt < categories.Max(UserModel.OwnItem.GetLatestUpdateTime))
                UserModel.Notice.Add(notice, DateTime.MaxValue);
        }
    }

    void HideUi(bool hide)
    {
        header.Show(!hide);
        mainFooter.Show(!hide);
        potOperator.HideUi(hide);
    }

    /// <summary>The interface steps aside while the avatars act.</summary>
    void SetUiEnable(OrderReason reason)
    {
        var isUsable = reason.IsUiOpeable();
        hideButton.Node.Active = isUsable;
        if (!isUsable) mainFooter.Deselect();
        if (potOperator.IsHideUi) return;

        header.Show(isUsable);
        mainFooter.Show(isUsable);
    }

    void OnScreenTapped(Vector2 point)
    {
        if (!potOperator.TapBlock) mainFooter.Deselect();
    }

    void OnTreeAction(bool levelup, UserItemData? fruit) => UpdateTutorial();
}
