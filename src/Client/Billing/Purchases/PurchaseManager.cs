namespace Varnel.Ostrel.Billing;

using Varnel.Ostrel.Proto.Platform;
using static PurchaseErrorCode;

/// <summary>
/// Drives the platform's store. A purchase is in the journal before the store is asked, and its order stays open until the server has
/// credited it. The server's steps are <see cref="BillingManager"/>'s, which hears of them through the streams.
/// </summary>
public sealed partial class PurchaseManager : Thing, IStoreListener
{
    public const string kBillingErrorMaxRetry = "商品購入に失敗しました。\nお手数をおかけしますが設定画面\n「お問い合わせ」よりご相談ください。";
    public const string kBillingErrorNoData = "購入情報取得に失敗しました。\nお手数をおかけしますが設定画面の\n「お問い合わせ」よりご相談ください。";
    public const string kBillingErrorUnknown = "課金時にエラーが発生しました。\nしばらく時間をあけて再度お試し下さい。\n\n"
        + "それでも解決しない場合はお手数ですが\n設定画面の「お問い合わせ」より\nご相談ください。";

    public const int UpperLimitCode = 3001;
    const int MAX_RETRY_COUNT = 5;
    const string NotPurchasable = "商品が購入可能ではありません。";

    readonly LayerHandler layers;
    readonly BillingPurchaseParamManager journal = new(Logger);

    /// <summary>The orders that are held open, by product.</summary>
    readonly Dictionary<string, StoreProduct> pendingPurchasingProductDic = [];
    readonly Signal<(StoreProduct Product, BillingPurchaseParam Param)> startChargeSubject = new();
    readonly Signal<BillingPurchaseStatus> purchaseSubject = new();
    readonly Signal<BillingPurchaseParam> pendingSubject = new();
    readonly Signal<string> stalledSubject = new();
    PlatformStore? store;

    public PurchaseManager(LayerHandler layers)
    {
        this.layers = layers;
        journal.Load();
        Disposable.Create(() => store?.Destroy()).AddTo(this);
    }

    public static ILogger Logger { get; set; } = new EmptyLogger();

    public string StoreAddress { get; set; } = "";

    /// <summary>Held for a platform that checks receipts on the device. The stand-in's are checked by the server.</summary>
    public string AndroidPublicKey { get; set; } = "";

    /// <summary>Whose records the store's reports are matched with.</summary>
    public long UserMid { get; set; }
    public string ObfuscatedAccountId { get; private set; } = "";
    public bool IsInitialized { get; private set; }

    /// <summary>The store is ready, or on its way.</summary>
    public bool HasStore => store is not null;

    /// <summary>A paid order wants to be credited.</summary>
    public Observable<(StoreProduct Product, BillingPurchaseParam Param)> StartChargeObservable => startChargeSubject;
    public Observable<BillingPurchaseStatus> OnBillingPurchaseStatesChanged => purchaseSubject;

    /// <summary>The player will pay later.</summary>
    public Observable<BillingPurchaseParam> OnPurchasePending => pendingSubject;

    /// <summary>The purchase of this product gets no outcome for now. Its record and its order stay.</summary>
    public Observable<string> OnPurchaseStalled => stalledSubject;

    /// <summary>True also for a receipt that can't be read: neither is sent to the server.</summary>
    public static bool IsPending(string receipt)
    {
        var claims = PlatformStoreTerms.Read(receipt);
        if (claims is { Pending: false }) return false;

        Logger.Log(claims is null ? "正常にレシート情報解析が完了しなかったので処理対象外" : "Receipt purchaseState is not Purchased.");
        return true;
    }

    public StoreProduct? FindProduct(string productId) => IsInitialized ? store!.Find(productId) : null;

    public StoreProduct? ExistsPendingPurchasingProduct(string productId)
    {
        var open = pendingPurchasingProductDic.GetValueOrDefault(productId);
        if (open is not null) Logger.Log($"[ExistsPendingPurchasingProduct] Pending 中の購入が見つかりました {productId}");
        return open;
    }

    /// <summary>The player's purchases that have a receipt and haven't been credited.</summary>
    public IEnumerable<BillingPurchaseParam> FindCantChargeProducts(long mid) =>
        journal.Where(record => record.mid == mid && record.receipt != "" && !record.isRestore);

    public void UpdateUserId(string userId)
    {
        if (userId != "") ObfuscatedAccountId = HashCryptography.CalcMd5(userId + PlatformStoreTerms.Package);
    }

    public void CloseStore()
    {
        store?.Destroy();
        store = null;
        IsInitialized = false;
        pendingPurchasingProductDic.Clear();
    }

    /// <summary>Connects anew in the background. The store then reports the orders that are still open.</summary>
    public void UpdateBillingProducts(string userId, IEnumerable<string> consumableIds, IEnumerable<string> subscriptionIds)
    {
        CloseStore();
        UpdateUserId(userId);
        store = new(StoreAddress, ObfuscatedAccountId, layers, this);
        store.InitializeAsync(consumableIds, subscriptionIds).Forget(store.Gone);
    }

    public List<ProductDetails> GetProductDetailsList(IEnumerable<string> productIds) =>
        [.. productIds.Select(CreateProductDetails).OfType<ProductDetails>()];

    /// <summary>Null if the store doesn't sell the product.</summary>
    public ProductDetails? CreateProductDetails(string productId)
    {
        if (FindProduct(productId)?.Listing is not { } listing) return null;

        var introductory = listing.IntroductoryCycles > 0 && int.TryParse(listing.IntroductoryPrice, out var price) ? price : 0;
        return new(productId, listing.Price, introductory);
    }

    /// <summary>Works from the next frame on, so that the caller can listen first.</summary>
    public void StartPurchase(BillingPurchaseParam param) => BuyAsync(param).Forget(Gone);

    /// <summary>The player has left, and the store's question would lie over the next scene. Closing it cancels the order.</summary>
    public void WithdrawQuestion() => layers.ForceRemoveLayer(LayerType.System, SubLayerType.StoreSheet);

    /// <summary>Notes the restore in the journal and has the store report its subscriptions; false if the store doesn't answer.</summary>
    public Task<bool> RestoreTransactionsAsync(BillingPurchaseParam param)
    {
        AddRecord(param);
        return store!.RestoreAsync();
    }

    async Task BuyAsync(BillingPurchaseParam param)
    {
        await Wait.Frames(1, Gone);
        var product = FindProduct(param.productId);
        if (!IsInitialized) NotifyPurchase(FAILED, "課金モジュールが初期化されていません。", param);
        else if (param.mid < 1 || param.appid < 1 || product is null) NotifyPurchase(FAILED, "課金情報が正しくありません", param);
        else if (ExistsPendingPurchasingProduct(product.Id) is { } open) RetryPendingPurchasing(param.mid, open);
        else if (param.chargeNoStr == "") Stall(product.Id);
        else if (product.IsSubscribed)
        {
            Logger.LogWarning(nameof(StartPurchase), $"ProductId[{product.Id}]は現在購読中です。");
            NotifyPurchase(ALREADY_SUBSCRIBE, "既に購読中の商品です。", param);
        }
        else
        {
            AddRecord(param);
            Logger.Log($"Purchasing product asychronously: '{product.Id}'");
            if (product.Listing is null) NotifyPurchase(FAILED, NotPurchasable, param);
            else store!.PurchaseAsync(product).Forget(store.Gone);
        }
    }

    void AddRecord(BillingPurchaseParam param)
    {
        param.createUnixTime = DateUtil.getCurrenctnixTime();
        journal.Add(param);
        journal.Save();
    }
}
