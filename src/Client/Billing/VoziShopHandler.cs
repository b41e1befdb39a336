namespace Varnel.Ostrel.Billing;

using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Proto;

/// <summary>The Vozi shop, and the way by which every feature sells for money or sends the player to buy what is lacking.</summary>
public sealed partial class VoziShopHandler : AbstractHandler
{
    const string PacksScheme = "vozipack";

    /// <summary>The links that lead here, by their first segment.</summary>
    static readonly Dictionary<string, string> SchemePages = new()
    {
        ["vozishop"] = "",
        ["vozitimesale"] = "",
        ["vozishop_sale"] = VoziShopPage.Main,
        [PacksScheme] = VoziShopPage.Packs,
        ["exclusive_pack"] = VoziShopPage.Exclusive,
        ["limited_pack"] = VoziShopPage.Limited,
    };

    readonly Func<Task<bool>> mayLeaveAsync;
    readonly VoziShopModel model;
    readonly List<LootboxTicketHeaderLayer> counters = [];
    VoziShopLayer? shopLayer;
    GlobalHeader? contentHeader;
    Action? onClose;
    bool isOpeningHeader;

    /// <param name="mayLeaveAsync">False if the player stays, for the sake of unsaved work on the screens below.</param>
    public VoziShopHandler(IAppHandlers handlers, Func<Task<bool>> mayLeaveAsync) : base(handlers)
    {
        this.mayLeaveAsync = mayLeaveAsync;
        model = new VoziShopModel(Network, UserModel.Account).AddTo(this);
        model.ReloadObservable.Merge(BillingManager.UnattendedChargeObservable).Subscribe(_ => Refresh()).AddTo(this);
    }

    /// <param name="onClose">Runs once when the shop closes, or when it fails to open.</param>
    public void Open(Action? onClose = null) => Open("", onClose);

    /// <param name="key">A <see cref="VoziShopPage"/>.</param>
    /// <param name="onClose">Runs once when the shop closes, or when it fails to open.</param>
    public void Open(string key, Action? onClose) => OpenShopAsync(key, onClose).Forget(Gone);

    public void OpenMainSale(Action? onClose = null) => Open(VoziShopPage.Main, onClose);
    public void OpenPackageSale(Action? onClose = null) => Open(VoziShopPage.Packs, onClose);
    public void OpenLimitedPackage(Action? onClose = null) => Open(VoziShopPage.Limited, onClose);
    public void OpenExclusivePackage(Action? onClose = null) => Open(VoziShopPage.Exclusive, onClose);
    public void OpenSubscriptionPackage(string q7Id, Action? onClose = null) => Open($"{VoziShopPage.Passes}/{q7Id}", onClose);

    /// <summary>Opens the page that a link's first segment names, if it names one.</summary>
    /// <param name="onClosePacks">Runs when the shop closes, if the link led to its packs.</param>
    public void OpenScheme(string scheme, Action? onClosePacks = null)
    {
        if (scheme.Split('/', StringSplitOptions.RemoveEmptyEntries) is [var word, ..] && SchemePages.TryGetValue(word, out var page))
            Open(page, word == PacksScheme ? onClosePacks : null);
    }

    public void OpenWithShortageVoziConfirm() => OpenWithShortageConfirm("zu", "");

    /// <summary>Tells the player what is lacking, and offers the shop at a <see cref="VoziShopPage"/>.</summary>
    public void OpenWithShortageConfirm(string resName, string openShopKey)
    {
        AskAsync().Forget(Gone);

        async Task AskAsync()
        {
            if (await ConfirmAsync(title: "", $"{resName}が足りません\n購入しますか？")) await OpenShopAsync(openShopKey, onClose: null);
        }
    }

    public void CloseShopLayer(bool force) => shopLayer?.Close(force);

    protected override void OnDispose()
    {
        onClose = null;
        attempt?.Destroy();
        CloseHeader();
    }

    async Task OpenShopAsync(string key, Action? onClose)
    {
        this.onClose = onClose;
        if (UserModel.Wallet.CurrencyDirty) await UserModel.Wallet.LoadBalanceAsync();
        await LoadAndShowAsync(key, isRefresh: false);
    }

    void Refresh()
    {
        if (shopLayer is not null) LoadAndShowAsync("", isRefresh: true).Forget(Gone);
    }

    async Task LoadAndShowAsync(string key, bool isRefresh)
    {
        // The screens are read while the server answers.
        await Task.WhenAll(
            model.LoadShopInfoAsync(isRefresh),
            LayerHandler.PreloadAsync<VoziShopLayer>(),
            LayerHandler.PreloadAsync<LootboxTicketHeaderLayer>()).WaitAsync(Gone);
        if (isRefresh && shopLayer is null or { IsClosing: true }) return;
        if (!model.IsValid)
        {
            if (shopLayer is null) OnShopClosed();
            else CloseShopLayer(force: false);
            await thanks;  // over them it would look like a failed payment
            await NotifyAsync("エラー", "商品情報の取得に失敗しました", face: PopupFace.Worried);
            return;
        }

        // A refresh leaves the order of the screens alone: a pass or a question may lie over the shop.
        var layer = isRefresh ? shopLayer! : await OpenAsync<VoziShopLayer>();
        layer.Setup(key, model, id => Master.Item.GetItemType(id) == ItemType.FunctionRatioChangeItem);
        if (layer != shopLayer) Adopt(layer);
        layer.RefreshSubscriptionItems(UserModel.Account.ActiveSubscriptionProductIds);
        if (isRefresh) return;

        OpenHeaderAsync().Forget(Gone);
        foreach (var pass in PassScreens) LayerHandler.GetFirst<VoziPassLayer>(LayerType.Middle, pass)?.MoveFront();
        if (key.Split('/') is [VoziShopPage.Passes, var q7Id, ..]
            && model.SubscriptionInfos.FirstOrDefault(pass => pass.ProductInfo.ProductInfo.Q7ProductId == q7Id) is { } item)
            await OpenSubscriptionLayerAsync(item);
    }

    void Adopt(VoziShopLayer layer)
    {
        shopLayer = layer;
        layer.PurcahseTimesaleObservable.Subscribe(_ => PurchaseTimesaleProduct()).AddTo(layer);
        layer.PurchasePackageObservable.Subscribe(pack => PurchasePackageProduct(pack.ShopId, pack.Index)).AddTo(layer);
        layer.PurchaseMainObservable.Subscribe(PurchaseMainProduct).AddTo(layer);
        layer.OpenPackageRewardObservable.Subscribe(tap => OpenPackageRewardItem(tap.ShopId, tap.Index, tap.RewardIndex)).AddTo(layer);
        layer.OpenWebObservable.Subscribe(OpenPage).AddTo(layer);
        layer.OpenBonusObservable.SubscribeFlow(OpenPurchaseBonusAsync).AddTo(layer);
        layer.OpenBonusDetailPageObservable.Subscribe(_ => OpenBonusDetailPage()).AddTo(layer);
        layer.OpenSubscriptionObservable.SubscribeFlow(OpenSubscriptionLayerAsync).AddTo(layer);

        var account = UserModel.Account;
        account.HasActiveSubscription.Subscribe(_ => layer.RefreshSubscriptionItems(account.ActiveSubscriptionProductIds)).AddTo(layer);
        layer.OnCloseAction(() =>
        {
            if (shopLayer == layer) OnShopClosed();
        });
        UserEventTracker.TrackEvent(UserEvent.OpenVoziShop);
    }

    void OnShopClosed()
    {
        var closed = onClose;
        onClose = null;
        shopLayer = null;
        closed?.Invoke();
        CloseHeader();
    }

    async Task OpenHeaderAsync()
    {
        contentHeader.Live()?.MoveFront();
        if (contentHeader is not null || isOpeningHeader) return;

        isOpeningHeader = true;
        var header = contentHeader = await Service.Header.GetContentsHeaderAsync();
        isOpeningHeader = false;
        if (shopLayer is null || this.Live() is null)
        {
            CloseHeader();
            return;
        }

        header.ShowTab(GlobalHeader.SHOWTYPE.Vozi);
        var tickets = UserModel.Wallet.ExclusiveTicket;
        foreach (var ticketId in model.PackageInfos.Select(shop => tickets.GetTicketId(shop.ShopId)).OfType<string>())
        {
            var counter = await OpenAsync<LootboxTicketHeaderLayer>();
            if (header.Live() is null or { IsClosing: true })
            {
                counter.Close(force: true);
                return;
            }

            counter.SetupForExclusiveTicket(ticketId, tickets.GetCountProperty(ticketId), isEnabledExecGacha: false, onSelect: () => { });
            counter.ShowContent(true);
            header.AddContent(counter.Content);
            counters.Add(counter);
        }
    }

    void CloseHeader()
    {
        foreach (var counter in counters) counter.Live()?.Close(force: true);
        counters.Clear();
        Service.Header.ReleaseHeader(contentHeader, force: true);
        contentHeader = null;
    }
}
