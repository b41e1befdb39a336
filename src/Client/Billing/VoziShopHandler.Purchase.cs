namespace Varnel.Ostrel.Billing;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Billing;

// From the tap on a product to its goods in the player's bag.
partial class VoziShopHandler
{
    const string DoubleNotice = "初めて購入する方限定 zu2倍\nいずれかの1商品の購入で\n1回限り獲得zuが2倍になります\n購入後、このキャンペーンは終了します";
    const string OnHoldNotice = "このアイテムの購入は保留中です。\n決済処理が完了次第反映されます。";

    readonly Signal<Unit> purchasedSubject = new();
    readonly Signal<string> invitationSubject = new();

    /// <summary>Owns the latest purchase until its result. A new one ends it, such as one that waits for a deferred payment.</summary>
    Node? attempt;

    /// <summary>What the latest payment shows.</summary>
    Task thanks = Task.CompletedTask;

    /// <summary>A purchase has succeeded or failed, or a payment has come late, when nobody waited for it.</summary>
    public Observable<Unit> PurchasedObservable => purchasedSubject.Merge(BillingManager.UnattendedChargeObservable);

    /// <summary>A purchase has brought this invitation to a shop.</summary>
    public Observable<string> InvitationObservable => invitationSubject;

    /// <summary>Sells one product without the shop's screen.</summary>
    /// <param name="onComplete">Runs after the presentations with true, and after a cancelled or failed payment with false.</param>
    /// <param name="end">From then on the same product would bring something else.</param>
    public void BuyDirectProduct(DirectProductInfo product, Action<bool> onComplete, long end = long.MaxValue) =>
        BuyProduct(product.ProductInfo, product.Price, playReward: false, onComplete, end: end);

    void PurchaseTimesaleProduct()
    {
        if (model.TimesaleInfo is { ProductInfoList: [var product] } sale && CheckTerm(sale.Term))
            BuyProduct(product.ProductInfo, product.Price, playReward: false);
    }

    void PurchasePackageProduct(string shopId, int index)
    {
        if (model.FindPackShop(shopId) is { } shop && shop.ProductInfoList.ElementAtOrDefault(index) is { } product && CheckTerm(shop.Term))
            BuyProduct(product.ProductInfo, product.Price, playReward: true);
    }

    void PurchaseMainProduct(int index)
    {
        if (model.MainInfo is not { } main || main.ProductInfoList.ElementAtOrDefault(index) is not { } product) return;
        if (!CheckTerm(main.Term)) return;

        if (main.IncreaseType == IncreaseType.IncreaseDouble) LayerHandler.AddPurchaseErrorPopup(DoubleNotice, closeAction: Buy);
        else Buy();

        void Buy() => BuyProduct(product.ProductInfo, product.Price, playReward: false);
    }

    /// <summary>Tells the player if the term is over.</summary>
    bool CheckTerm(Term? term)
    {
        var isOpen = VoziShopModel.InTerm(TimeUtility.GetCurrentUnixTimestampMillis(), term);
        if (!isOpen) LayerHandler.AddPurchaseErrorPopup("この商品は販売期間外です");
        return isOpen;
    }

    void BuyProduct(
        ProductInfoV2 product, int price, bool playReward,
        Action<bool>? onComplete = null, bool needCheckAge = true, long end = long.MaxValue)
    {
        if (this.Live() is null) return;
        if (!BillingManager.IsValidProduct(product.ProductId))
        {
            LayerHandler.AddPurchaseErrorPopup("存在しない商品です");
            return;
        }

        attempt?.Destroy();
        attempt = new Node("purchase");
        BuyAsync(attempt.Gone).Forget(attempt.Gone);

        async Task BuyAsync(CancellationToken ended)
        {
            var age = needCheckAge ? await CheckAgeAsync().WaitAsync(ended) : BillingAgeTier.Over20;
            if (TimeUtility.GetCurrentUnixTimestampMillis() >= end)
            {
                onComplete?.Invoke(false);
                return;
            }
            if (age == BillingAgeTier.Unknown || await PayAsync(product, price, age, ended) is not { } result) return;

            BuyCompleteAsync(playReward, result, onComplete).Forget(Gone);
            purchasedSubject.Raise(Unit.Default);
        }
    }

    async Task<BillingAgeTier> CheckAgeAsync()
    {
        var popup = await OpenAsync<AgeVerifyPopupLayer>();
        return await popup.AnswerAsync<BillingAgeTier>(popup.Setup);
    }

    /// <summary>Holds the loading indicator until the result, or until the payment is put off.</summary>
    async Task<PurchaseResult?> PayAsync(ProductInfoV2 product, int price, BillingAgeTier age, CancellationToken ended)
    {
        using var indicator = await LayerHandler.HoldLoadingAsync();
        using var deferrals = BillingManager.OnPurchasePending.Subscribe(param => HoldAsync(param).Forget(Gone));
        return await BillingManager.PurchaseAsync(UserModel.Account.Mid, age, product, price, ended);

        async Task HoldAsync(BillingPurchaseParam param)
        {
            await BillingManager.NoticePurchasePendingAsync(param);
            indicator.Dispose();
            // The payment may have used up the increase that the shop still shows.
            LayerHandler.AddPurchaseErrorPopup(OnHoldNotice, closeAction: Refresh);
        }
    }

    async Task BuyCompleteAsync(bool playReward, PurchaseResult result, Action<bool>? onComplete = null)
    {
        Refresh();
        var isPaid = result.BillingStatus.Status == PurchaseErrorCode.SUCCESS;
        if (isPaid)
        {
            var rewards = Apply(result);
            // What asked to try again would look like a failed payment.
            UserModel.Wallet.LoadTicketAsync(notifyRule: NetworkErrorNotifyRule.Ignore).Forget(Gone);
            await (thanks = PlayRewardAnimAsync(playReward ? rewards : rewards with { Tickets = [], Items = [] }));
        }
        onComplete?.Invoke(isPaid);
    }

    PurchaseRewards Apply(PurchaseResult result)
    {
        UserModel.ApplyPurchaseVozi(result.VoziInfo);
        var rewards = new PurchaseRewards(
            Book(result.TicketItems), Book(result.BonusItems), Book(result.SecondHelpingItems), Book(result.BounsItemsOmake),
            result.Changed, result.BonusInfos);
        foreach (var invitation in rewards.BonusItems.Where(IsInvitation)) invitationSubject.Raise(invitation.Master!.Id);
        if (result.SubscriptionInfo is not { } subscription) return rewards;

        UserModel.Account.UpdateSubscriptionStatus(subscription);
        var vozi = result.VoziInfo is { } added ? added.PaidAdd + added.FreeAdd : 0;
        return vozi > 0 ? rewards with { Items = [.. rewards.Items, new(Master.Item.GetOrDefault(Q7Define.VoziItemId), vozi)] } : rewards;

        UserItemData[] Book(UpsertItemData[] items) => UserModel.ApplyPurchaseReward(items) ?? [];
    }

    static bool IsInvitation(UserItemData item) => item.Master?.Type == ItemType.FunctionShopInvitation;
}
