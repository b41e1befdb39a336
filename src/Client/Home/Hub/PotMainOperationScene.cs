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

    /// <summary>For how long at most the room looks free between two pages of one flow.</summary>
    const double LongestGap = 1;

    [FromTemplate] TimelineService fureaiPauseTemplate = null!;

    PotMainOperationModel model = null!;
    HubControls hub = null!;
    HubTips tips = null!;

    /// <summary>The link to follow on arrival.</summary>
    string schemeParam = "";
    bool hasArrived, startsSession;

    public HubFeatures Features { get; private set; } = null!;

    protected override async Task Load((string Key, object Value)[] args)
    {
        schemeParam = args.Last<string>(SchemeArgument)!;
        var room = args.Last<PotOperator>(OperatorArgument) ?? throw new ArgumentException("The room's operator is missing", nameof(args));
        var openLockSetting = args.Last<bool>(PotScene.OpenLockSettingArgument);

        stay = new Node("stay", Node);
        model = new(UserModel, TemporaryData, ignoreTutorial: openLockSetting);
        await model.LoadAsync();
        Features = new HubFeatures(Provider, room, fureaiPauseTemplate).AddTo(stay);
        WarmUpAsync().Forget(Left);
        await PrepareGreetingsAsync();

        var activeMenu = new ActiveMenuLoader(Network, LocalData);
        await activeMenu.LoadAsync();
        hub = new(room, await OpenAsync<PotHeader>(), await OpenAsync<PotMainFooter>(), await OpenAsync<PotHideUIMenu>(), LayerHandler);

        // It would show behind the greetings, so it comes in with the room's first move.
        hub.Header.Show(false);
        var menus = new HubMenus(Provider, hub, Features, activeMenu, model).AddTo(stay);
        tips = new HubTips(Provider, hub, Features, menus).AddTo(stay);
        hub.Footer.SetSkin(await Service.EventSkin.GetCurrentFooterSkin());

        if (openLockSetting) Features.Settings.OpenLockSetting();
        TimeUtility.GetNewDayObservable().Subscribe(_ => BeginDayAsync().Forget(Left)).AddTo(stay);
        TimeUtility.GetNewDayObservable().SubscribeFlow(StampDayAsync).AddTo(stay);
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

    /// <summary>
    /// The announcements open complete, and the pickup photo is shot while the room is still covered. Without its flags no tip is due; the
    /// player has seen the failure then.
    /// </summary>
    async Task PrepareGreetingsAsync()
    {
        await UserModel.Tutorial.LoadFlagIsDirtyAsync().SucceedsAsync();
        var unread = await Features.Announcements.UnreadAnnouncementCountAsync();
        if (unread > 0)
        {
            var (imageUrls, outfits) = Features.Announcements.GetPopupAnnouncePreloadDetail();
            await PreloadAnnouncements(imageUrls, outfits);
        }

        startsSession = TemporaryData.Pop(TemporaryKey.FromTitleToPot, false);
        if (!startsSession) return;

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
        if (model.TrialGachaResult is { } trial)
        {
            SceneHandler.LoadScene(SceneType.Shop, (ShopScene.TrialResultArgument, trial));
            return;
        }

        hasArrived = true;
        await Service.Tutorial.TryOpenReviewPopup().WaitAsync(Left);
        var wasGuided = HasReadGuidance();
        var hasAsked = await Service.Tutorial.FirstPotObservable(hub.Footer, Left);
        if (!wasGuided && HasReadGuidance() && await UserModel.LoginBonus.FetchAsync().WaitAsync(Left))
        {
            // The room gives way to the boards when it loads.
            SetSchemeParameter(schemeParam);
            SceneHandler.LoadScene(SceneType.Pot);
            return;
        }

        if (!hasAsked && !hub.Room.Interrupt) await GreetAsync();

        // The end of the program ends a greeting too.
        if (!Loop.IsRunning) return;

        StartSceneProcess();
        if (hasAsked || hub.Room.Interrupt) await FollowLinkAtLeisureAsync();
        if (!model.IgnoreTutorial && !await GoOnToQuestsAsync()) await SuggestAsync();

        bool HasReadGuidance() => UserModel.Tutorial.IsCompleted(TutorialFlag.FirstTutorialMyPot);
    }

    /// <summary>Whoever has asked for the quests' guide on a visit is led on, unless they have begun something else.</summary>
    async Task<bool> GoOnToQuestsAsync()
    {
        if (!TemporaryData.Pop(TemporaryKey.IsLedToQuests, defaultValue: false)) return false;

        var arrival = Time.Now;
        await Leisure.WaitAsync(LayerHandler, () => hub.MaySuggest, Left, LongestGap);
        if (Touches.LastUse > arrival) return false;

        tips.Follow(TutorialFlag.FirstQuest);
        return true;
    }

    /// <summary>Begins the tip that is due, or else tells news. Whoever gets busy at that moment is left alone until the next rest.</summary>
    async Task SuggestAsync()
    {
        Leisure rest;
        do rest = await Leisure.WaitAsync(LayerHandler, () => hub.MaySuggest, Left);
        while (!await SpeakUpAsync() && !rest.Lasts);

        async Task<bool> SpeakUpAsync()
        {
            var tip = tips.DueTip;
            if (tip == TutorialFlag.Unknwn) return await TellNewsAsync(rest);
            if (!await UserModel.Tutorial.MayInterruptAsync(tip, rest: rest).WaitAsync(Left)) return false;

            tips.StartTutorial(tip);
            return true;
        }
    }

    /// <summary>Whatever greets the player instead of the link ends first, with the pages that it leads to.</summary>
    async Task FollowLinkAtLeisureAsync()
    {
        await Wait.Until(() => hub.MayFollowLink && !tips.IsReading, Left);
        Features.SchemeAction(schemeParam);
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
        if (startsSession) await TellNewsAsync(new Leisure(LayerHandler, () => hub.MayShowTip, Left));
    }

    /// <summary>Offers, or else announcements, or else, once, the official pages. False if there are none, or it isn't the moment.</summary>
    async Task<bool> TellNewsAsync(Leisure rest)
    {
        var offers = model.TriggeredShopInfo;
        var hasNews = offers.Count == 0 && await Features.Announcements.HasPopupsAsync();
        if (offers.Count == 0 && !hasNews && !Service.Tutorial.OwesSocialLink) return false;
        if (!await UserModel.Tutorial.MayInterruptAsync(rest: rest).WaitAsync(Left)) return false;

        if (hasNews)
        {
            await Features.Announcements.OpenAnnouncementPopupAsync();
        }
        else if (offers.Count > 0)
        {
            await Features.Content.VoziShop.OpenLimitedPopupAsync(offers);
            model.CrearTriggerShopInfo();
        }
        else
        {
            await Service.Tutorial.OfferSocialLinkAsync(Features.OnMenuButton);
        }
        return true;
    }

    /// <summary>Shows the new day's quests and badges to a player who stays in the room.</summary>
    async Task BeginDayAsync()
    {
        await model.LoadAsync();
        if (model.QuestProgress is { Progress.Count: > 0 } quests) Service.QuestNotice.UpdateProgress(quests.Progress);
    }

    /// <summary>Shows the new day's login boards to a player who stays in the room, as soon as nothing else keeps them busy.</summary>
    async Task StampDayAsync()
    {
        await Leisure.WaitAsync(LayerHandler, () => hub.MayLeaveRoom, Left, LongestGap);

        // The room gives way to the boards when it loads.
        if (await UserModel.LoginBonus.FetchAsync().WaitAsync(Left)) SceneHandler.LoadScene(SceneType.Pot);
    }

    void StartSceneProcess()
    {
        // It comes first, so that the toasts keep clear of it.
        if (!hub.Room.Interrupt) hub.Room.PeepHeader();

        if (model.QuestProgress is { } quests) Service.QuestNotice.UpdateProgress(quests.Progress);
        hub.Header.Show(true);
        hub.Room.StartAction(runTutorial: false);
        CheckNewItem();
        UserModel.OwnItem.AddSubject.Subscribe(_ => CheckNewItem()).AddTo(stay!);
        if (hub.Room.Interrupt) return;

        ShowBannersAsync().Forget(Left);
        if (UserModel.Tutorial.Completed) UserEventTracker.TrackEvent(UserEvent.GotoMyPot);
    }

    /// <summary>Once a day and start of the program: whoever comes home again wants to see the room. They don't open under a finger.</summary>
    async Task ShowBannersAsync()
    {
        var today = TimeUtility.CurrentDay.Ticks;
        if (TemporaryData.Get(TemporaryKey.BannersShown, 0L) == today) return;

        await Wait.Until(() => Touches.Now.Count == 0, Left);
        if (hub.Footer.CurrentMenu != FooterMenuType.Unknown || !hub.MayShowTip) return;

        TemporaryData.Add(TemporaryKey.BannersShown, today);
        hub.Footer.SelectActiveMenu();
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
