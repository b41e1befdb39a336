namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Events;
using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Home;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Gacha;
using Varnel.Ostrel.Tutorial;

/// <summary>One stay in the shop. Either the lists show or one theme's screen, which only reports what the player does.</summary>
public sealed partial class ShopVisit : AbstractHandler
{
    const double FadeTime = 0.25;

    readonly ShopAnimPlayer animPlayer;
    readonly Func<CurrencyType, Sprite> iconOf;
    readonly string scheme;
    readonly TimeLogger logger;
    readonly ShopDestination destination;
    readonly ReproductGachaEventHandler reproductGachaEventHandler;
    readonly ExchangeEventTicketService exchangeEventTicketService;
    readonly Signal<Func<Task>> requests = new();

    /// <summary>Null while the lists show.</summary>
    ThemePage? page;

    bool isFading;

    /// <param name="iconOf">A currency's icon.</param>
    /// <param name="scheme">What opens first; see <see cref="ShopDestination"/>.</param>
    public ShopVisit(
        IApplicationProvider app, ShopSelectorUtility stage, ShopAnimPlayer animPlayer, Func<CurrencyType, Sprite> iconOf, string scheme,
        TimeLogger logger) : base(app)
    {
        App = app;
        Stage = stage;
        this.animPlayer = animPlayer;
        this.iconOf = iconOf;
        this.scheme = scheme;
        this.logger = logger;
        destination = ShopDestination.Parse(scheme, Master.Setting.Store!.DefaultZoridoStoreId);
        requests.SubscribeFlow(work => work()).AddTo(this);
        Content = new CommonContentHandler(app, app.Asset, app.Sound).AddTo(this);
        Content.VoziShop.InvitationObservable.Subscribe(OnInvitation).AddTo(this);
        Service.Tutorial.SetRandomVisitAction(Content.Visit.RandomVisit);
        reproductGachaEventHandler = new ReproductGachaEventHandler(app, stage.Avorin, stage.Pot).AddTo(this);
        TemporaryData.Remove(TemporaryKey.ReproductGachaEvent);
        exchangeEventTicketService = new ExchangeEventTicketService(app, Content.Inventory).AddTo(this);
        var listKind = destination.IsValidTerm ? destination.ListKind : LootBoxStatusType.Closed;
        Model = new ShopModel(app, destination.Category, Leave, listKind, exchangeEventTicketService.UpdateRemainCount).AddTo(this);
        Guide = Model.IsTutorial ? new GachaProcess(LayerHandler).AddTo(this) : null;
        Lists = new ThemeLists(this).AddTo(this);
    }

    public IApplicationProvider App { get; }
    public ShopSelectorUtility Stage { get; }
    public ShopModel Model { get; }

    /// <summary>The features that the shop shares with the other scenes.</summary>
    public CommonContentHandler Content { get; }

    public ShopHeaders Headers { get; private set; } = null!;
    public ThemeLists Lists { get; }

    /// <summary>Explains the first gacha; null once the first tutorial is over.</summary>
    public GachaProcess? Guide { get; }

    /// <summary>A theme's screen is on show, or about to be.</summary>
    public bool ShowsTheme => page is not null;

    bool IsAnimating => animPlayer.Disposable;

    /// <param name="trialResult">Shows before anything else.</param>
    public async Task OpenAsync(TurnTrial7GachaReply? trialResult)
    {
        if (destination is { ThemeId: not 0, Event: StoreType.None }) Guide?.SkipTutorial();
        var isBackFromTryOn = SceneHandler.BeforeScene is SceneType.Dressup or SceneType.PotLayout;
        if (isBackFromTryOn && TemporaryData.Get<ItemSortingParameter>(TemporaryKey.ClosedGachaFilter) is { } filter)
            Model.ClosedShop.SetRequestParam(filter);

        Headers = (await ShopHeaders.OpenAsync(this)).AddTo(this);
        Headers.Show(new() { Currency = destination.IsValidTerm ? Model.CurrentMainCategory : null });
        using (App.Asset.Hurry()) await OpenFirstScreenAsync(trialResult).WaitAsync(Gone);
    }

    /// <summary>Does what the player has asked for. Whatever is asked for before it has ended is dropped.</summary>
    public void Start(Func<Task> work) => requests.Raise(work);

    public void OnBack()
    {
        if (Model.IsTutorial) return;

        if (page is null) Start(LeaveAsync);
        else if (page.Selector.OnBack()) StartFaded(CloseToListsAsync);
    }

    /// <summary>Leaves the shop, but not while a result is on show.</summary>
    public void Leave()
    {
        if (IsAnimating) return;

        if (!Model.IsTutorial) TemporaryData.Remove(TemporaryKey.ClosedGachaFilter);
        SceneHandler.LoadScene(Model.IsTutorial ? SceneType.Dressup : SceneType.Pot);
    }

    /// <summary>Leads to a page of the Vozi shop.</summary>
    public void OpenScheme(string scheme) => Content.VoziShop.OpenScheme(scheme, () => Headers.RefreshBreachTickets());

    public void OpenTheme(ThemeItem theme, LootBoxStatusType status) => StartFaded(() => OpenThemeAsync(theme, status));

    protected override void OnDispose()
    {
        Service.Tutorial.SetRandomVisitAction(null);
        page?.Selector.Dispose();
        ratioChangeDisposable?.Dispose();
    }

    Task LeaveAsync()
    {
        Leave();
        return Task.CompletedTask;
    }

    async Task OpenFirstScreenAsync(TurnTrial7GachaReply? trialResult)
    {
        if (trialResult is not null)
        {
            ResumeTrial(trialResult);
            return;
        }
        if (destination is { ThemeId: not 0, Event: StoreType.None })
        {
            var status = destination.ListKind == LootBoxStatusType.Trial ? LootBoxStatusType.Trial : destination.TermStatus;
            await OpenGachaDetail(destination.ThemeId, status, destination.UndoStoreId);
            return;
        }

        if (destination.LuckyShopId != "")
        {
            await Model.Store.LoadThemeAsync(MainCategory.Shop);
            await OpenLuckyShop(destination.LuckyShopId, reload: false, destination.TermStatus);
            return;
        }

        if (destination.StoreId != "")
        {
            await OpenStoreDirectly(destination.StoreId, destination.StoreCategory, destination.IsValidTerm);
            return;
        }

        if (destination.Event is StoreType.EventTicketLottery or StoreType.CampEvent)
        {
            await OpenTicketEventAsync(destination.Event);
            return;
        }

        await OpenListsWithMusicAsync();
        if (destination.Event == StoreType.ReproductGachaEvent) await OpenReproductGachaEvent(destination.GoesOn);
        OpenScheme(scheme);
    }

    /// <summary>A ticket alone means that the lottery runs; with a catalog ticket it is the camp.</summary>
    async Task OpenTicketEventAsync(StoreType wanted)
    {
        await Model.Store.LoadThemeAsync(MainCategory.Shop);
        var isCamp = wanted == StoreType.CampEvent;
        var runs = Model.Store.CurrentEventTicketInfo is { Ticket.ItemId: not "" } tickets
            && tickets.CatalogTicket is { ItemId: not "" } == isCamp;
        if (runs)
        {
            await (isCamp ? OpenCampEvent(destination.TermStatus, destination.GoesOn) : OpenEventTicketLottery(destination.TermStatus));
            return;
        }

        await OpenListsWithMusicAsync();
        var popup = await OpenAsync<PopupLayer>(LayerType.Middle);
        popup.NotifyAsync(title: "", isCamp ? "わくわくキャンプは\n現在開催期間外です" : "ぐるぐるチャンスは\n現在開催期間外です").Forget(Gone);
    }

    void OnInvitation(string invitationId)
    {
        Model.Gacha.ExpireThemes();
        Model.Store.ExpireThemes();
        Lists.ReloadAsync().Forget(Gone);

        // Another page's invitation leaves this one as it is, be it locked or open.
        if (invitationId == page?.Lock?.InvitationId) page.Selector.ResetStatus(isLocked: false);
    }

    /// <summary>Puts a theme's screen in the place of the lists. It belongs behind the cover.</summary>
    async Task ShowAsync(ThemePage next)
    {
        var story = Model.IsTutorial ? null : Master.ShopStory.GetOrDefault(next.StoryId);
        using (await LayerHandler.HoldLoadingAsync())
        {
            await Service.LocalAsset.DownloadItemAssetAsync(next.ItemIds.Distinct()).WaitAsync(Gone);
            Lists.Close();
            page = next;
            Headers.Show(next.Headers with { HasStory = story is not null });
            Headers.PlaceButtons();
            await App.Asset.RawImage.PreloadAsync([.. next.Pictures, story?.ImageUrl ?? ""], Gone);
            await next.Selector.LoadAsync(next.Headers.Scheme, next.IsReturn, next.Status, OnSelectAction, logger).WaitAsync(Gone);
        }

        var preview = next.HasPreview && Stage.HasTimelineObject() && Model.NeedShowPreview(next.Id);
        var isStoryDue = story is not null && Model.NeedShowStory(next.Id, next.Headers.Kind, next.Status);
        if (isStoryDue && !next.SkipsStory)
        {
            next.Selector.PlayMusic();
            PlayStory(next.StoryId, next.StoryOutfits, () => next.Selector.DisplayLayer(preview));
        }
        else next.Selector.DisplayLayer(preview);
    }

    void StartFaded(Func<Task> work) => Start(() => Fade(work));

    /// <summary>Changes screens behind a cover, one change at a time. If the work fails, the lists show in its place.</summary>
    async Task Fade(Func<Task> work)
    {
        while (isFading) await Wait.Frames(1, Gone);
        isFading = true;
        FadeLayer? cover = null;
        try
        {
            cover = await OpenAsync<FadeLayer>(LayerType.Front);
            await cover.FadeIn(FadeType.In, FadeTime).WaitAsync(Gone);
            using (App.Asset.Hurry()) await work().WaitAsync(Gone);
        }
        catch when (!Gone.IsCancellationRequested)
        {
            LayerHandler.ClearLoading();
            await CloseToListsAsync();
            throw;
        }
        finally
        {
            if (!Gone.IsCancellationRequested && cover.Live() is not null) await cover!.FadeOut(FadeType.Out, FadeTime);
            isFading = false;
        }
    }

    void OpenItemDetail(string id) => Service.ItemDetail.Open(id, allowGotoShop: false);

    ReadOnlyReactiveProperty<WishType> GetWishedProperty(string id) => UserModel.Wishlist.GetWishedProperty(id);

    /// <summary>The pet would walk through the picture of a pair.</summary>
    void ChangeSelfMotionDisplay(bool isPair) => Stage.Pot.ShowPet(!isPair);

    /// <summary>The lists of the kind that the player last had, and the shop's own music.</summary>
    Task OpenListsWithMusicAsync()
    {
        App.Sound.PlayBgm(Service.EventSkin.GetCurrentBgmPath(SceneType.Shop));
        return Lists.OpenAsync();
    }
}
