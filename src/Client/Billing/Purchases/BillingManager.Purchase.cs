namespace Varnel.Ostrel.Billing;

using Varnel.Ostrel.Proto.Billing;
using static PurchaseErrorCode;

// One purchase, from the charge number to its result.
partial class BillingManager
{
    /// <summary>The server has taken the receipt but says nothing yet.</summary>
    const int UndecidedStatus = 1200;

    /// <summary>The product whose result a purchase waits for.</summary>
    static StoreProduct? awaited;

    /// <summary>
    /// Buys a valid product, or goes on with its open order. A deferred payment is waited for. The player has been told of a failure.
    /// Null if nothing has come of it.
    /// </summary>
    public static async Task<PurchaseResult?> PurchaseAsync(
        ulong mid, BillingAgeTier age, ProductInfoV2 info, int price, CancellationToken token)
    {
        var product = purchaseManager.FindProduct(info.ProductId) ?? throw new ArgumentException($"The store has no {info.ProductId}");
        var param = NewRecord(mid, info, product);
        var resumes = purchaseManager.ExistsPendingPurchasingProduct(product.Id) is not null;
        if (!resumes) param.chargeNoStr = await FetchChargeNumberAsync(info, age, param.currencyCode).WaitAsync(token);
        if (!resumes && param.chargeNoStr == "") return null;

        var outcome = new TaskCompletionSource<PurchaseResult?>();
        using var stalls = purchaseManager.OnPurchaseStalled.Where(id => id == product.Id).Subscribe(_ => outcome.TrySetResult(null));
        using var statuses = purchaseManager.OnBillingPurchaseStatesChanged.Subscribe(status =>
        {
            BuyError(status.Status, status.Message, age);
            if (status.Param is null ? !resumes : status.Param.productId != product.Id) return;

            if (status.Status == SUCCESS) UserEventTracker.TrackPurchase(product.Id, param.currencyCode, price);
            outcome.TrySetResult(new(status));
        });
        awaited = product;
        try
        {
            purchaseManager.StartPurchase(param);
            return await outcome.Task.WaitAsync(token);
        }
        finally
        {
            if (awaited == product) awaited = null;
            if (token.IsCancellationRequested) purchaseManager.Live()?.WithdrawQuestion();
        }
    }

    /// <summary>Empty if the server gives none; the player has been told why.</summary>
    static async Task<string> FetchChargeNumberAsync(ProductInfoV2 info, BillingAgeTier age, string currencyCode)
    {
        var request = new TakeChargeNoReq
        {
            ShopId = info.ShopId,
            ProductId = info.Q7ProductId,
            AgeType = (int)age,
            CurrencyCode = currencyCode,
            Permit = info.Permit,
        };
        try
        {
            var reply = await network.CallAsync(
                to => new InAppPurchase.InAppPurchaseClient(to).TakeChargeNoAsync(request),
                notifyRule: NetworkErrorNotifyRule.Ignore, repeatable: true);
            if (reply is { ErrorInfo: null, ChargeNoStr: not "" }) return reply.ChargeNoStr;

            BuyError(FAILED, reply.ErrorInfo?.ErrorMsg ?? "課金番号が正しくありません", age);
        }
        catch (GrpcClientException error)
        {
            var isOverLimit = error.StatusCode == 400 && error.StatusMessage == $"{PurchaseManager.UpperLimitCode}";
            if (!error.IsShown) BuyError(isOverLimit ? UPPERLIMIT : FAILED, "サーバーとの通信に失敗しました。", age);
        }
        return "";
    }

    /// <param name="product">Null for a record from the journal.</param>
    static async Task ChargeAsync(StoreProduct? product, BillingPurchaseParam param)
    {
        var driver = purchaseManager;
        var request = new StartChargeReq
        {
            ChargeNoStr = param.chargeNoStr,
            PurchaseReceipt = param.receipt,
            ProductId = param.q7ProductId,
            ScheduleId = param.scheduleId,
            ShopId = param.shopId,
            DeviceId = Device.Id,
        };
        // Who waits for the purchase reads of its failure by the status.
        var isTold = product is not null && product == awaited;
        using var leave = network.LeaveOnLostConnection();
        var reply = await network.TryCallAsync(
            to => new InAppPurchase.InAppPurchaseClient(to).StartChargeAsync(request),
            notifyRule: isTold ? NetworkErrorNotifyRule.Ignore : NetworkErrorNotifyRule.OpenTiming, repeatable: true);
        driver.Gone.ThrowIfCancellationRequested();
        if (reply is { Success: true, Status: UndecidedStatus }) driver.Stall(param.productId);
        else if (reply is { Success: true })
        {
            // After a lost reply the player's books may hold the goods already.
            var isUnattended = product is not null && (product != awaited || param.retryCount > 1);
            driver.ChargeComplete(product, param, reply);
            if (isUnattended) unattendedSubject.Raise(Unit.Default);
        }
        else
        {
            driver.FailedChargeNoRequest(param, reply?.ErrorInfo?.ErrorCode ?? -1);
            if (reply is { Status: >= 9000 and <= 9031 }) driver.ForcedChargeCompleteByError(product, param, message: "");
        }
    }

    static void BuyError(PurchaseErrorCode code, string message, BillingAgeTier age)
    {
        if (code == SUCCESS) return;

        var limit = age == BillingAgeTier.Under15 ? "15歳以下5000円まで/月" : "17歳以下20,000円まで/月";
        errorMessageSubject.Raise(code switch
        {
            UPPERLIMIT => ("今月の課金上限に達しています", $"あなたの課金上限\n{limit}"),
            CANCEL => ("購入がキャンセルされました", ""),
            RECEIPT_FAIL => ("zuの購入処理中に\nエラーが発生したため\n処理を完了できませんでした。", ""),
            ALREADY_SUBSCRIBE => ("別のアカウントで購入済みです。", ""),
            FAILED => (DiskSpace.Explain(message), ""),
            _ => (message, ""),
        });
    }
}
