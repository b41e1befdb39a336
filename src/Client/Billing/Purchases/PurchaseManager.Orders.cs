namespace Varnel.Ostrel.Billing;

using Varnel.Ostrel.Proto.Billing;
using Varnel.Ostrel.Proto.Platform;
using static PurchaseErrorCode;

// What the store reports, and how its orders are closed.
partial class PurchaseManager
{
    public void OnInitialized()
    {
        Logger.Log("OnInitialized: PASS");
        IsInitialized = true;
    }

    public void OnInitializeFailed(string reason)
    {
        Logger.LogError(nameof(OnInitializeFailed), reason);
        CloseStore();
    }

    public bool ProcessPurchase(StoreProduct product)
    {
        Logger.Log($"[Billing] ProcessPurchase: {product.Id}");
        if (journal.Find(UserMid, product.Id) is not { } param || !param.isRestore && IsForeign(product)) return CloseUnknown(product);

        pendingPurchasingProductDic[product.Id] = product;
        if (!NoteReceipt(product, param))
        {
            if (PlatformStoreTerms.Read(product.Receipt) is null) Stall(product.Id);
            return false;
        }
        if (!CountAttempt(product, param)) return true;

        if (!product.IsRegistered)
        {
            Logger.LogError(nameof(ProcessPurchase), $"FAIL. Unrecognized product: '{product.Id}'");
            NotifyPurchase(FAILED, $"購入に失敗しました。\n予期しない商品です {product.Id}", param);
            return true;
        }

        Logger.Log($"[Billing] ProcessPurchase: PASS. {(product.IsSubscription ? "Subscription" : "Consumable")} Product: {param}");
        if (!param.isRestore) startChargeSubject.Raise((product, param));
        return false;
    }

    public void OnPurchaseFailed(StoreProduct product, bool isCancelled)
    {
        Logger.LogWarning(nameof(OnPurchaseFailed), $"{product.Id}, cancelled: {isCancelled}");
        if (journal.Find(UserMid, product.Id) is not { } param) Stall(product.Id);
        else if (isCancelled) NotifyPurchase(CANCEL, "購入がキャンセルされました", param);
        else NotifyPurchase(FAILED, kBillingErrorUnknown, param);
    }

    public void OnPurchaseDeferred(StoreProduct product)
    {
        if (journal.Find(UserMid, product.Id) is { } param) pendingSubject.Raise(param);
        else NotifyPurchase(FAILED, kBillingErrorUnknown, param: null);
    }

    /// <summary>Goes on with an order that is held open, where the player wants to buy its product again.</summary>
    public void RetryPendingPurchasing(long mid, StoreProduct product)
    {
        Logger.Log($"[Billing] RetryPendingPurchasing : {product.Id}");
        if (journal.Find(mid, product.Id) is not { } param)
        {
            if (!CloseUnknown(product)) Stall(product.Id);
        }
        else if (NoteReceipt(product, param))
        {
            Logger.Log("中断された課金を見つけたので、レシートチェックから再開");
            if (CountAttempt(product, param)) startChargeSubject.Raise((product, param));
        }
        else if (PlatformStoreTerms.Read(product.Receipt) is null) Stall(product.Id);
        else pendingSubject.Raise(param);
    }

    /// <param name="product">Null for a record that was sent from the journal. Its order is confirmed when the store reports it.</param>
    public void ChargeComplete(StoreProduct? product, BillingPurchaseParam param, StartChargeRes reply)
    {
        Close(product, param);
        NotifyPurchase(SUCCESS, "チャージが完了しました。", param, reply);
    }

    public void ForcedChargeCompleteByError(StoreProduct? product, BillingPurchaseParam? param, string message)
    {
        Close(product, param);
        if (message != "") NotifyPurchase(FORCED_COMPLETE, message, param);
    }

    /// <summary>Ends a restore, whatever has come of it. A purchase of the same product that still waits can go on.</summary>
    public void RestoreComplete(BillingPurchaseParam param)
    {
        journal.Remove(record => record.isRestore && record.mid == param.mid && record.productId == param.productId);
        journal.Save();
        if (journal.Find(param.mid, param.productId) is not { receipt: not "" }) pendingPurchasingProductDic.Remove(param.productId);
    }

    /// <summary>The record and the order stay, for another try.</summary>
    public void FailedChargeNoRequest(BillingPurchaseParam param, int errorCode)
    {
        if (errorCode == UpperLimitCode) NotifyPurchase(UPPERLIMIT, "今月の課金上限に達しています", param);
        else NotifyPurchase(FAILED, kBillingErrorUnknown, param);
    }

    public void NotifyPurchase(PurchaseErrorCode status, string message, BillingPurchaseParam? param, StartChargeRes? reply = null)
    {
        Logger.Log($"[Billing] NotifyPurchase OnNext : {message}");
        purchaseSubject.Raise(new(status, message, param, reply));
    }

    public void Stall(string productId)
    {
        Logger.LogWarning(nameof(Stall), $"The purchase of {productId} has no outcome");
        stalledSubject.Raise(productId);
    }

    /// <summary>Another player of the device has ordered it. A record of the same product, left by a cancel, must not claim it.</summary>
    bool IsForeign(StoreProduct product) => PlatformStoreTerms.Read(product.Receipt) is { } receipt && receipt.Buyer != ObfuscatedAccountId;

    /// <summary>An order without a record of this player is closed, unless another player of the device waits for it.</summary>
    bool CloseUnknown(StoreProduct product)
    {
        if (product.Order is { Confirmed: true }) return true;
        if (IsForeign(product) && journal.Where(record => record.mid != UserMid && record.productId == product.Id).Any()) return false;

        ForcedChargeCompleteByError(product, param: null, kBillingErrorNoData);
        return true;
    }

    /// <summary>False while the receipt can't be charged.</summary>
    bool NoteReceipt(StoreProduct product, BillingPurchaseParam param)
    {
        param.receipt = product.Receipt;
        if (!IsPending(param.receipt)) return true;

        journal.Save();
        return false;
    }

    /// <summary>False if the purchase has been tried too often, and is closed.</summary>
    bool CountAttempt(StoreProduct product, BillingPurchaseParam param)
    {
        param.retryCount++;
        journal.Save();
        if (param.retryCount <= MAX_RETRY_COUNT) return true;

        ForcedChargeCompleteByError(product, param, kBillingErrorMaxRetry);
        return false;
    }

    void Close(StoreProduct? product, BillingPurchaseParam? param)
    {
        if (product is not null)
        {
            store?.Confirm(product);
            pendingPurchasingProductDic.Remove(product.Id);
        }
        if (param is null) return;

        journal.Remove(param.mid, param.productId);
        journal.Save();
    }
}
