namespace Varnel.Ostrel.Home;

using Corvel.Scene;
using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Events;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;
using Varnel.Ostrel.Shop;
using Varnel.Ostrel.Tutorial;

/// <summary>The home hub, which the room adds to itself. It puts the interface together, and greets the player.</summary>
public sealed partial class PotMainOperationScene : AbstractScene
{
    public const string SchemeArgument = "scheme", OperatorArgument = "operator";

    [FromTemplate] TimelineService fureaiPauseTemplate = null!;

    PotMainOperationModel model = null!;
    HubControls hub = null!;
    HubTips tips = null!;

    /// <summary>The link to follow on arrival.</summary>
    string schemeParam = "";
    bool hasArrived;

    public HubFeatures Features { get; private set; } = null!;

    protected override async Task Load((string Key, object Value)[] args)
    {
        schemeParam = args.Last<string>(SchemeArgument)!;
        var room = args.Last<PotOperator>(OperatorArgument) ?? throw new ArgumentException("The room's operator is missing", nameof(args));
        var openLockSetting = args.Last<bool>(PotScene.OpenLockSettingArgument);

        stay = new Node("stay", Node);
        model = new(UserModel, ignoreTutorial: openLockSetting);
        await model.LoadAsync();
        Features = new HubFeatures(Provider, room, fureaiPauseTemplate).AddTo(stay);
        WarmUpAsync().Forget(Left);
        await PrepareGreetingsAsync();

        var activeMenu = new ActiveMenuLoader(Network);
        await activeMenu.LoadAsync();
        hub = new(room, await OpenAsync<PotHeader>(), await OpenAsync<PotMainFooter>(), await OpenAsync<PotHideUIMenu>());
        var menus = new HubMenus(Provider, hub, Features, activeMenu, model).AddTo(stay);
        tips = new HubTips(Provider, hub, Features, menus).AddTo(stay);
        hub.Footer.SetSkin(await Service.EventSkin.GetCurrentFooterSkin());

        if (openLockSetting) Features.Settings.OpenLockSetting();
        TimeUtility.GetNewDayObservable().Subscribe(_ => BeginDayAsync().Forget(Left)).AddTo(stay);
    }

    protected override void Open() => ArriveAsync().Forget(Left);

    protected override async Task Unload()
    {
        stay?.Destroy();
        await LayerHandler.ClearLayerAsync(LayerType.Back, LayerType.Middle);
        await base.Unload();
    }

    protected override void ApplicationFocus(AppFocusType type)
    {
        if (type == AppFocusType.Focus) UserModel.Notice.LoadAsync(force: false).Forget(Gone);
    }

    /// <summary>A link that comes before the room shows is followed on arrival.</summary>
    protected override void SchemeAction(string scheme)
    {
        if (hasArrived) FollowLinkAsync(scheme).Forget(Left);
        else schemeParam = scheme;
    }

    /// <summary>Prepares what would stutter at its first use: the heaviest screens, lists of items, and the avatars' walking.</summary>
    Task WarmUpAsync() => Task.WhenAll(
        LayerHandler.PreloadAsync<InventoryLayer>(),
        LayerHandler.PreloadAsync<Friends.FriendListLayer>(),
        LayerHandler.PreloadAsync<QuestListLayer>(),
        WarmUp.AllCodeAsync(typeof(Friends.FriendModel), typeof(Billing.VoziShopModel)),
        WarmUp.CodeAsync(
            typeof(InventoryLayer), typeof(ItemSorting), typeof(LayoutGroup), typeof(Room.CellMap), typeof(QuestListLayer),
            typeof(Proto.Friend.ListReply), typeof(Proto.Billing.VoziShopInfo), typeof(Proto.MonthTotalBonus.ProgressInfo)));

    /// <summary>The announcements open complete, and the pickup photo is shot while the room is still covered.</summary>
    async Task PrepareGreetingsAsync()
    {
        var unread = await Features.Announcements.UnreadAnnouncementCountAsync();
        if (unread > 0)
        {
            var (imageUrls, outfits) = Features.Announcements.GetPopupAnnouncePreloadDetail();
            await PreloadAnnouncements(imageUrls, outfits);
        }

        if (!TemporaryData.Pop(TemporaryKey.FromTitleToPot, false)) return;

        // The server doesn't know this mark, which a restart has lost.
        Service.Tutorial.FindFruitForBadge();
        if (unread <= Master.Setting.Memories?.PickupPhotoLimit) await Features.Stories.PreShootPickupPhoto();
    }

    /// <summary>What fails is left to the announcements themselves.</summary>
    async Task PreloadAnnouncements(IReadOnlyList<string> imageUrls, IReadOnlyList<Coordinate> outfits)
    {
        try
        {
            await AssetLoader.RawImage.PreloadAsync(imageUrls, Gone);
            if (outfits.Count == 0) return;

            await ItemAssetsDownloadRequest(outfits.SelectMany(outfit => outfit.Wearing.ToFashionIds()));
            await AvorinCreator.PreloadAsync(outfits);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Error($"The announcements could not be preloaded: {failure}");
        }
    }

    /// <summary>Shows the first of the things that wait for the player, then lets the room live.</summary>
    async Task ArriveAsync()
    {
        await Service.Tutorial.TryOpenReviewPopup().WaitAsync(Left);
        if (model.TrialGachaResult is { } trial)
        {
            SceneHandler.LoadScene(SceneType.Shop, (ShopScene.TrialResultArgument, trial));
            return;
        }

        var tip = await tips.LoadDueTipAsync();
        hasArrived = true;
        if (tip != TutorialFlag.Unknwn && !model.IgnoreTutorial)
        {
            StartSceneProcess(tutorial: true);
            tips.StartTutorial(tip);
            return;
        }

        var hasAsked = await Service.Tutorial.FirstPotObservable(Features.OnMenuButton, hub.Footer, Left);
        if (!hasAsked && !hub.Room.Interrupt) await GreetAsync();

        // The end of the program ends a greeting too.
        if (Loop.IsRunning) StartSceneProcess(tutorial: false);
    }

    /// <summary>A tip is read to its end first.</summary>
    async Task FollowLinkAsync(string scheme)
    {
        await Wait.Until(() => !tips.IsReading, Left);
        Features.SchemeAction(scheme);
    }

    async Task GreetAsync()
    {
        if (schemeParam != "")
        {
            Features.SchemeAction(schemeParam);
            return;
        }

        await Features.Stories.OpenPickupPhotoAsync();
        var isInShop = await Features.Content.VoziShop.OpenLimitedPopupAsync(model.TriggeredShopInfo);
        model.CrearTriggerShopInfo();

        if (!isInShop) await Features.Announcements.OpenAnnouncementPopupAsync();
    }

    /// <summary>Shows the new day's quests and badges to a player who stays in the room.</summary>
    async Task BeginDayAsync()
    {
        await model.LoadAsync();
        if (model.QuestProgress is { Progress.Count: > 0 } quests) Service.QuestNotice.UpdateProgress(quests.Progress);
    }

    void StartSceneProcess(bool tutorial)
    {
        // The banners will bring the header out. It comes first, so that the toasts keep clear of it.
        var showsBanners = !tutorial && !hub.Room.Interrupt;
        if (showsBanners) hub.Room.PeepHeader();

        if (model.QuestProgress is { } quests) Service.QuestNotice.UpdateProgress(quests.Progress);
        hub.Room.StartAction(tutorial);
        CheckNewItem();
        UserModel.OwnItem.AddSubject.Subscribe(_ => CheckNewItem()).AddTo(stay!);
        if (!showsBanners) return;

        hub.Footer.SelectActiveMenu();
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
}
