namespace Varnel.Ostrel.Billing;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Billing;
using static PurchaseErrorCode;

/// <summary>The one way to buy for money: a charge number, the payment at the store, then its receipt to the server.</summary>
public static partial class BillingManager
{
    static readonly Signal<(string First, string Second)> errorMessageSubject = new();
    static readonly Signal<Unit> unattendedSubject = new();
    static PurchaseManager purchaseManager = null!;
    static INetworkHandler network = null!;

    /// <summary>What the player is to read: one text, or a title and a detail.</summary>
    public static Observable<(string First, string Second)> ErrorMessageObservable => errorMessageSubject;

    /// <summary>The server has credited a purchase that nobody waited for, or at a later try. Wallet and items may be stale.</summary>
    public static Observable<Unit> UnattendedChargeObservable => unattendedSubject;

    /// <inheritdoc cref="PurchaseManager.OnPurchasePending"/>
    public static Observable<BillingPurchaseParam> OnPurchasePending => purchaseManager.OnPurchasePending;

    public static void Initialize(LayerHandler layers, INetworkHandler networkHandler, Observable<ulong> mid)
    {
        network = networkHandler;
        var driver = purchaseManager = new(layers);
        driver.StartChargeObservable.Subscribe(order => ChargeAsync(order.Product, order.Param).Forget(driver.Gone)).AddTo(driver);
        driver.OnBillingPurchaseStatesChanged.Subscribe(CompletePurchase).AddTo(driver);
        // An order of the former player would pass for one of whoever signs in next, and be closed without its goods.
        // So the store stays closed until it is connected for the new player.
        mid.Where(value => value != 0).DistinctUntilChanged().Subscribe(_ => driver.CloseStore()).AddTo(driver);
        mid.Subscribe(value => driver.UserMid = (long)value).AddTo(driver);
    }

    /// <summary>Each server has its own store and key.</summary>
    public static void UpdateServer(ExternalServerDefine.Server server)
    {
        purchaseManager.StoreAddress = server.PlatformStore;
        purchaseManager.AndroidPublicKey = server.BillingAndroidKey;
    }

    public static void Dispose()
    {
        errorMessageSubject.Clear();
        unattendedSubject.Clear();
        awaited = null;
        purchaseManager.Destroy();
    }

    /// <summary>False if the server hasn't named the products, or the store doesn't answer. Then nothing can be bought.</summary>
    public static bool HasStore => purchaseManager.HasStore;

    /// <summary>The store gets ready in the background.</summary>
    public static async Task InitializeProductsAsync(string uid)
    {
        var ids = await network.TryCallAsync(to => new Billing.BillingClient(to).GetProductIDListAsync(new Empty()), repeatable: true);
        if (ids is not null) purchaseManager.UpdateBillingProducts(uid, ids.ProductIdList_, ids.SubscriptionProductIdList);
    }

    /// <summary>Sends again what was paid and never credited; false if there is nothing of the kind.</summary>
    public static async Task<bool> RetryChargeAsync(long mid)
    {
        var due = purchaseManager.FindCantChargeProducts(mid).ToList();
        foreach (var param in due.Where(param => !PurchaseManager.IsPending(param.receipt))) await ChargeAsync(product: null, param);
        return due.Count > 0;
    }

    public static bool IsValidProduct(string productId) => purchaseManager.FindProduct(productId) is not null;

    public static List<ProductDetails> GetProductDetailsList(IEnumerable<string> ids) => purchaseManager.GetProductDetailsList(ids);

    public static bool TryGetProductDetails(string productId, out ProductDetails? details) =>
        (details = purchaseManager.CreateProductDetails(productId)) is not null;

    /// <summary>A refusal is kept from the player, who would order again.</summary>
    public static Task NoticePurchasePendingAsync(BillingPurchaseParam param)
    {
        var request = new NoticePendingReq { ChargeNoStr = param.chargeNoStr, ProductId = param.q7ProductId, ShopId = param.shopId };
        return network.TryCallAsync(
            to => new InAppPurchase.InAppPurchaseClient(to).NoticePurchasePendingAsync(request),
            notifyRule: NetworkErrorNotifyRule.Ignore, repeatable: true);
    }

    /// <summary>Hands the store's running subscription to the server. Null if either knows none, or doesn't answer.</summary>
    public static async Task<StartChargeRes?> RestoreSubscriptionAsync(ulong mid, ProductInfoV2 info)
    {
        if (purchaseManager.FindProduct(info.ProductId) is not { } product) return null;

        var param = NewRecord(mid, info, product);
        param.isRestore = true;
        try
        {
            await purchaseManager.RestoreTransactionsAsync(param);
            if (product.Receipt == "") return null;

            var request = new SubscriptionRestoreReq
            {
                ProductId = info.Q7ProductId,
                CurrencyCode = param.currencyCode,
                PurchaseReceipt = product.Receipt,
                DeviceId = Device.Id,
            };
            var reply = await network.TryCallAsync(to => new InAppPurchase.InAppPurchaseClient(to).SubscriptionRestoreAsync(request));
            return reply is { Success: true } ? reply : null;
        }
        finally
        {
            if (purchaseManager.Live() is { } driver) driver.RestoreComplete(param);
        }
    }

    static BillingPurchaseParam NewRecord(ulong mid, ProductInfoV2 info, StoreProduct product) => new()
    {
        appid = NetworkSession.AppId,
        mid = (long)mid,
        productId = product.Id,
        currencyCode = product.Listing?.CurrencyCode ?? "",
        scheduleId = info.ScheduleId,
        shopId = info.ShopId,
        q7ProductId = info.Q7ProductId,
    };

    /// <summary>Tells the server how a purchase has ended. The player hears of no refusal: it would look like a failed payment.</summary>
    static void CompletePurchase(BillingPurchaseStatus status)
    {
        if (status is { Status: SUCCESS, Param: { } done })
        {
            var request = new NoticeCompleteReq { ChargeNoStr = done.chargeNoStr, ProductId = done.q7ProductId, ShopId = done.shopId };
            network.TryCallAsync(
                to => new InAppPurchase.InAppPurchaseClient(to).NoticePurchaseCompleteAsync(request),
                useConnecting: false, NetworkErrorNotifyRule.Ignore, repeatable: true).Forget();
        }
        else if (status.Status is not (SUCCESS or UPPERLIMIT))
        {
            var record = status.Param is { } param ? $", chargeNo {param.chargeNoStr}, productId {param.productId}" : "";
            network.SendErrorLog($"status {status.Status}, message {status.Message}{record}");
        }
    }
}
