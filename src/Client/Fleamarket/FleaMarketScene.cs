namespace Varnel.Ostrel.Fleamarket;

using Varnel.Ostrel.Home;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.EventFleaMarket;
using Varnel.Ostrel.Shop;

/// <summary>
/// One store of the flea market, the player's own or another's. A <see cref="FleaMarketLoadParam"/> as scheme parameter says which;
/// going on to the next store loads the scene anew.
/// </summary>
public sealed partial class FleaMarketScene : AbstractScene, ITrailTargetHolder
{
    const string StoreArgument = "storeinfo", EventArgument = "eventinfo", VisitArgument = "visit";
    const string FavouriteArgument = "use_favourite_visit_footer";

    static readonly SceneLoadParam StoreToStore = new(0.5f, FadeType.Out, FadeType.In);

    /// <summary>What would hide the shelves, or be in the way of a shopping bag.</summary>
    static readonly ItemType[] RemovedItemTypes =
        [ItemType.AccessoryBack, ItemType.AccessoryBody, ItemType.AccessoryRight, ItemType.AccessoryLeft];

    [FromTemplate] ShopAvorinController avorinController = null!;
    [FromTemplate] Camera characterLayerCamera = null!;
    [FromTemplate] Node street = null!;

    CommonContentHandler content = null!;
    FleaMarketModel model = null!;
    FleaMarketLayer layer = null!;

    // A store has one of the two.
    FleaMarketFooter? footer;
    FleaMarketVisitFooter? visitFooter;

    public Vector2 GetTargetPosition(Canvas canvas, TrailTag tag) => new(Screen.Width / 2, Screen.Height / 2);

    protected override async Task Load((string Key, object Value)[] args)
    {
        stay = new Node("stay", Node);
        content = new CommonContentHandler(AppHandlers, AssetLoader, SoundHandler).AddTo(stay);
        model = CreateModel(args);
        if (!await LoadStoreAsync(FleaMarketLoadParam.FromScheme(SchemeParameter, UserModel.Account.Mycode))) return;

        await PreloadInteriorsAsync();
        SoundHandler.PlayBgm(Service.EventSkin.GetEventBgmPath(SceneType.Shop, EventBgmType.FleaMarket));
        await CreateUILayer();
        await CreateCharacterLayer();
        await (model.CurrentVisitType == FleaMarketVisitType.None ? CreateFooter() : CreateVisitFooter());
        await CreateHeader();
        if (model.IsMyStore)
        {
            await model.GetDisplayableUserItemsAsync();
            TimeUtility.GetNewDayObservable().Subscribe(_ => Start(BeginDayAsync())).AddTo(stay);
        }
        content.VoziShop.PurchasedObservable.Subscribe(_ => model.ForgetDisplayableItems()).AddTo(stay);

        avorinController.PlayLanding();
        await TryClaimRevenue();
        await UserModel.Notice.RemoveAsync(NoticeType.FleaMarketSales);
        if (model.IsMyStore && model.EventInfo.Uninitialized) Start(OpenInteriorSelectLayer());
    }

    /// <summary>Popups lie above the transition, so this one waits until the store can be seen.</summary>
    protected override void Open()
    {
        if (visitFooter is not null && !model.StoreInfo.Purchasable) Start(OpenShopClosedPopup());
    }

    protected override async Task Unload()
    {
        stay?.Destroy();
        footer = null;
        visitFooter = null;
        isClaiming = isClosedPopupShown = false;
        avorinController.DisposeRenderTextureMode();
        avorinController.Clear();
        Service.Header.CloseHeader(force: true);
        await LayerHandler.ClearLayerAsync(LayerType.Back, LayerType.Middle, LayerType.Front);
        await base.Unload();
    }

    protected override void OnBack()
    {
        if (Left.IsCancellationRequested) return;

        if (model.IsCancelDisplayMode) Start(SetCancelDisplayMode(isActive: false));
        else GotoPotScene();
    }

    FleaMarketModel CreateModel((string Key, object Value)[] args)
    {
        var created = new FleaMarketModel(Master, Network, LocalData, UserModel, TemporaryData)
        {
            EventInfo = args.Last<FleaMarketEventInfo>(EventArgument)!,
            CurrentVisitType = args.Last<FleaMarketVisitType>(VisitArgument),
            UseFavouriteVisitFooter = args.Last<bool>(FavouriteArgument),
        };
        if (args.Last<FleaMarketStoreInfo>(StoreArgument) is { } store) created.UpdateStoreInfo(store, store.User.Mycode);
        return created;
    }

    /// <summary>False if there is no store to show. The player is then on the way home, or is told why.</summary>
    async Task<bool> LoadStoreAsync(FleaMarketLoadParam wanted)
    {
        var hasEvent = model.EventInfo is not null || await model.LoadEventInfoAsync(wanted.IsMyStore);
        var now = TimeUtility.GetCurrentUnixTimestampMillis();
        if (hasEvent && model.EventInfo is { } terms && terms.StartDate <= now && now <= terms.EndDate)
        {
            if (UserModel.Account.Level < terms.MinLevel)
            {
                Start(OpenLimitedByLevelPopup(terms.MinLevel));
                return false;
            }

            var store = model.StoreInfo ?? await (wanted switch
            {
                { IsVisit: false } => model.LoadStoreInfoAsync(wanted.MyCode),
                { IsRandom: true } => model.LoadVisitRandomAsync(wanted.MyCode),
                _ => model.LoadVisitFriendAsync(wanted.MyCode),
            });
            if (store is not null) return true;
        }
        GotoPotScene();
        return false;
    }

    Task PreloadInteriorsAsync()
    {
        var pictures =
            from interior in model.EventInfo.InteriorDetailList
            from url in new[] { interior.BackgroundUrl, interior.FooterUrl, interior.HeaderUrl, interior.ShelfUrl, interior.StandUrl }
            select url;
        return AssetLoader.RawImage.PreloadAsync(pictures, Left);
    }

    void GotoPotScene() => SceneHandler.LoadScene(SceneType.Pot);

    /// <summary>Goes to the own store.</summary>
    void GotoFleaMarketScene() => SceneHandler.LoadScene(SceneType.FleaMarket, StoreToStore);

    void GotoFleaMarketScene(FleaMarketStoreInfo store, FleaMarketVisitType visitType, bool fromFavouriteStoreList) =>
        SceneHandler.LoadScene(
            SceneType.FleaMarket, StoreToStore, (StoreArgument, store), (VisitArgument, visitType),
            (FavouriteArgument, fromFavouriteStoreList), (EventArgument, model.EventInfo));

    /// <summary>Asks for the store anew, and claims its revenue or redraws it.</summary>
    async Task UpdateList()
    {
        await model.LoadStoreInfoAsync(model.Mycode).WaitAsync(Left);
        if (!await TryClaimRevenue()) Redraw();
    }

    /// <summary>The own store sells again if it had reached the day's limit, and in a new month also the last copies of items.</summary>
    async Task BeginDayAsync()
    {
        await model.LoadEventInfoAsync(isMyStore: true).WaitAsync(Left);
        await model.LoadStoreInfoAsync(model.Mycode).WaitAsync(Left);
        Redraw();
    }

    /// <summary>Redraws the store as the model knows it, and claims its revenue.</summary>
    async Task RefreshList()
    {
        Redraw();
        await TryClaimRevenue();
    }

    /// <summary>For a screen's close action, which also runs when a change of scene closes the screen.</summary>
    void RefreshUnlessLeaving()
    {
        if (!Left.IsCancellationRequested && !LayerHandler.ExistsCurtain()) Start(RefreshList());
    }

    void Start(Task flow) => flow.Forget(Left);
}
