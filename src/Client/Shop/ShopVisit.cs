namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Events;
using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Home;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Tutorial;

/// <summary>
/// One stay in the shop. On show are the lists, one theme's screen or a result, and they change behind <see cref="FadeAsync"/>.
/// What the player asks for goes through <see cref="Start"/>, so only one thing happens at a time. Each kind of theme has a
/// <see cref="ThemeFlow"/> of its own.
/// </summary>
public sealed partial class ShopVisit : AbstractHandler
{
    const double FadeTime = 0.25;

    readonly Signal<Func<Task>> requests = new();
    readonly Dictionary<StoreType, ThemeFlow> themes;

    /// <summary>Null while the lists or a result show.</summary>
    ThemePage? page;

    /// <param name="iconOf">A currency's icon.</param>
    /// <param name="destination">What opens first.</param>
    public ShopVisit(
        IApplicationProvider app, ShopSelectorUtility stage, ShopAnimPlayer player, Func<CurrencyType, Sprite> iconOf,
        ShopDestination destination) : base(app)
    {
        App = app;
        Stage = stage;
        Destination = destination;
        requests.SubscribeFlow(RunAsync).AddTo(this);
        Content = new CommonContentHandler(app, app.Asset, app.Sound).AddTo(this);
        Content.VoziShop.InvitationObservable.Subscribe(OnInvitation).AddTo(this);
        Service.ItemGetAnimation.CloseRatioChangeBannerObservable.Subscribe(_ => RenewOddsAsync().Forget(Gone)).AddTo(this);

        var exchange = new ExchangeEventTicketService(app, Content.Inventory).AddTo(this);
        var listKind = destination.IsValidTerm ? destination.ListKind : LootBoxStatusType.Closed;
        Model = new ShopModel(app, destination.Category, Leave, listKind, exchange.UpdateRemainCount).AddTo(this);
        Guide = Model.IsTutorial ? new GachaProcess(LayerHandler).AddTo(this) : null;
        Lists = new ThemeLists(this).AddTo(this);
        Results = new ShopResults(this, player).AddTo(this);
        Trial = new TrialFlow(this).AddTo(this);
        Gachas = new GachaFlow(this).AddTo(this);
        Bags = new LuckyBagFlow(this).AddTo(this);
        Stores = new StoreFlow(this, iconOf).AddTo(this);
        Lottery = new LotteryFlow(this).AddTo(this);
        Camp = new CampFlow(this, exchange).AddTo(this);
        Memory = new MemoryFlow(this).AddTo(this);
        themes = new()
        {
            [StoreType.Gacha] = Gachas,
            [StoreType.LuckyBag] = Bags,
            [StoreType.LuckyBagQuenlow] = Bags,
            [StoreType.LuckyBagChoice] = Bags,
            [StoreType.BrandStore] = Stores,
            [StoreType.BrandStoreCart] = Stores,
            [StoreType.BrandStoreSingle] = Stores,
            [StoreType.ZoridoStore] = Stores,
            [StoreType.EventTicketLottery] = Lottery,
            [StoreType.CampEvent] = Camp,
            [StoreType.ReproductGachaEvent] = Memory,
        };
    }

    public IApplicationProvider App { get; }
    public ShopSelectorUtility Stage { get; }
    public ShopDestination Destination { get; }
    public ShopModel Model { get; }

    /// <summary>The features that the shop shares with the other scenes.</summary>
    public CommonContentHandler Content { get; }

    public ShopHeaders Headers { get; private set; } = null!;
    public ThemeLists Lists { get; }
    public ShopResults Results { get; }
    public TrialFlow Trial { get; }
    public GachaFlow Gachas { get; }
    public LuckyBagFlow Bags { get; }
    public StoreFlow Stores { get; }
    public LotteryFlow Lottery { get; }
    public CampFlow Camp { get; }
    public MemoryFlow Memory { get; }

    /// <summary>Explains the first gacha; null once the first tutorial is over.</summary>
    public GachaProcess? Guide { get; }

    /// <summary>The theme's screen that is on show, or about to be.</summary>
    public IShopSelector? Selector => page?.Selector;

    /// <inheritdoc cref="ThemePage.UndoStoreId"/>
    public string UndoStoreId => page?.UndoStoreId ?? "";

    public bool ShowsTheme => page is not null;

    /// <summary>All that lies over the lists or the stage but the headers: a theme's screens, questions, the Vozi shop.</summary>
    public IEnumerable<AbstractSubLayer> CoveringScreens => LayerHandler.GetLayerCanvasTransform(LayerType.Middle)!
        .Below<AbstractSubLayer>().Where(screen => screen is not (GlobalHeader or LendingHeader or ShopTitleHeader));

    /// <summary>
    /// The player leaves, or the program ends. The flows of themes end before this visit's own token fires, and aren't failures.
    /// </summary>
    public bool IsOver => this.Live() is null || !Loop.IsRunning;

    /// <summary>There is a cover or a story, or the theme shows its room alone.</summary>
    bool AreScreensChanging =>
        LayerHandler.HasAnySublayer(LayerType.Front) || Selector is AbstractStageSelector { AreScreensHidden: true };

    /// <summary>Does what the player has asked for. Whatever is asked for before it has ended is dropped.</summary>
    public void Start(Func<Task> work) => requests.Raise(work);

    /// <summary>Starts a change of screens.</summary>
    public void StartFaded(Func<Task> work) => Start(() => FadeAsync(work));

    /// <summary>Changes screens behind a cover, as a part of what was started. If the work fails, the lists show in its place.</summary>
    public async Task FadeAsync(Func<Task> work)
    {
        var cover = await OpenAsync<FadeLayer>(LayerType.Front);
        try
        {
            await cover.FadeIn(FadeType.In, FadeTime).WaitAsync(Gone);
            using (App.Asset.Hurry()) await work().WaitAsync(Gone);
        }
        catch when (!IsOver)
        {
            LayerHandler.ClearLoading();
            await ShowListsAsync();
            throw;
        }
        finally
        {
            if (!IsOver && cover.Live() is not null) await cover.FadeOut(FadeType.Out, FadeTime);
        }
    }

    /// <summary>Shows the lists of the kind that the player last had, and over them the memory event, if they came from there.</summary>
    public async Task ShowListsAsync()
    {
        CloseTheme();
        App.Sound.PlayBgm(Service.EventSkin.GetCurrentBgmPath(SceneType.Shop));
        await Lists.OpenThemeLayer();
        await Memory.ReturnAsync();
    }

    /// <summary>Puts a theme's screen in the place of the lists, and perhaps its story before it.</summary>
    public async Task ShowAsync(ThemePage next)
    {
        var story = Model.IsTutorial ? null : Master.ShopStory.GetOrDefault(next.StoryId);
        using (await LayerHandler.HoldLoadingAsync())
        {
            await Service.LocalAsset.DownloadItemAssetAsync(next.ItemIds.Distinct()).WaitAsync(Gone);

            // After a draw it may have been refused.
            if (UserModel.Wallet.CurrencyDirty) await UserModel.Wallet.LoadBalanceAsync().WaitAsync(Gone);
            Lists.Close();
            page = next;
            Headers.Show(next.Headers with { HasStory = story is not null });
            Headers.PlaceButtons();
            await App.Asset.RawImage.PreloadAsync([.. next.Pictures, story?.ImageUrl ?? ""], Gone);
            await next.Selector.LoadAsync(next.IsReturn, next.Status, OnSelectAction).WaitAsync(Gone);
        }

        var preview = next.HasPreview && Stage.HasTimelineObject() && Model.NeedShowPreview(next.Id);
        var isStoryDue = story is not null && Model.NeedShowStory(next.Id, next.Headers.Kind, next.Status);
        if (isStoryDue && !next.SkipsStory) BeginWithStoryAsync(next, preview).Forget(Gone);
        else next.Selector.DisplayLayer(preview);
    }

    /// <summary>Empties the stage for what comes next.</summary>
    public void CloseTheme()
    {
        LayerHandler.ForceRemoveLayer(
            LayerType.Middle, SubLayerType.LootboxTryOnSelectLayer, SubLayerType.LootboxConfirm, SubLayerType.LootboxTicketChoicePopup,
            SubLayerType.LootboxTrialConfirmLayer, SubLayerType.ReproductGachaEventTimerLayer);
        page?.Selector.Clear();
        page = null;
        Memory.Close();
    }

    public void OnBack()
    {
        if (Model.IsTutorial) return;

        if (page is null) Start(LeaveAsync);
        else if (page.Selector.OnBack()) LeaveTheme();
    }

    /// <summary>Leaves the shop, but not while a result shows.</summary>
    public void Leave()
    {
        if (Results.AreShown) return;

        if (!Model.IsTutorial) TemporaryData.Remove(TemporaryKey.ClosedGachaFilter);
        SceneHandler.LoadScene(Model.IsTutorial ? SceneType.Dressup : SceneType.Pot);
    }

    /// <summary>Leads to a page of the Vozi shop.</summary>
    public void OpenScheme(string scheme) => OpenSchemeAsync(scheme).Forget(Gone);

    protected override void OnDispose() => page?.Selector.Dispose();

    async Task RunAsync(Func<Task> work)
    {
        try
        {
            await work();
        }
        catch when (Results.AreShown && !IsOver)
        {
            // Nothing else would lead the player out of the result.
            await Results.LeaveAsync(ShowListsAsync, resumesMusic: false);
            throw;
        }
    }

    async Task OpenSchemeAsync(string scheme)
    {
        // A link may come while a theme opens, whose screens would lie over the page.
        await Wait.Until(() => !AreScreensChanging, Gone);
        Content.VoziShop.OpenScheme(scheme, () => Headers.RefreshBreachTickets());
    }

    Task LeaveAsync()
    {
        Leave();
        return Task.CompletedTask;
    }

    /// <summary>Leads to the store from which the theme was reached, or else to the lists.</summary>
    void LeaveTheme() => StartFaded(() => UndoStoreId is { Length: > 0 } storeId ? ReturnToStoreAsync(storeId) : ShowListsAsync());

    async Task BeginWithStoryAsync(ThemePage theme, bool preview)
    {
        theme.Selector.PlayMusic();
        await PlayStoryAsync(theme);
        theme.Selector.DisplayLayer(preview);
    }

    void OnInvitation(string invitationId)
    {
        RenewLists();

        // Another page's invitation leaves this one as it is, be it locked or open.
        if (invitationId == page?.Lock?.InvitationId) page.Selector.ResetStatus(isLocked: false);
    }

    /// <summary>An item has raised the odds of one theme, perhaps of that on show.</summary>
    async Task RenewOddsAsync()
    {
        RenewLists();
        if (page is not { Selector: GachaSelector gacha, Id: var id }) return;

        await Model.LoadThemeAsync(MainCategory.VoziGacha, LootBoxStatusType.Normal).WaitAsync(Gone);
        if (Model.GetThemes(MainCategory.VoziGacha, LootBoxStatusType.Normal)?.FirstOrDefault(theme => theme.Id == id) is { } theme)
            gacha.SetRateUp(theme.IndividualUserRatioChangeTerm);
    }

    void RenewLists()
    {
        Model.ExpireThemes();
        Lists.ReloadAsync().Forget(Gone);
    }
}
