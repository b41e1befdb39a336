namespace Varnel.Ostrel.Billing;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Billing;
using Varnel.Ostrel.Proto.MonthTotalBonus;

/// <summary>What the Vozi shop offers now.</summary>
public sealed class VoziShopModel(INetworkHandler network, IUserAccountModel accountModel) : IDisposable
{
    /// <summary>Makes five seconds with the one that <see cref="TimeUtility.GetReachedObservable(DateTime)"/> waits by itself.</summary>
    static readonly TimeSpan ReloadDelay = TimeSpan.FromSeconds(4);

    readonly Signal<Unit> reloadSubject = new();
    readonly CompositeDisposable timers = [];

    /// <summary>The last load has brought the main products, without which there is no shop.</summary>
    public bool IsValid => MainInfo is not null;
    public PackShopInfo? TimesaleInfo { get; private set; }
    public IReadOnlyList<PackShopInfo> PackageInfos { get; private set; } = [];
    public IReadOnlyList<PackShopInfo> LimitedPackageInfos { get; private set; } = [];
    public MainVoziShopInfo? MainInfo { get; private set; }
    public IReadOnlyList<SubscriptionItem> SubscriptionInfos { get; private set; } = [];
    public ProgressInfo? PurchaseBonusProgress { get; private set; }

    /// <summary>A term of the offer has ended, or the day, with which packs can be bought again.</summary>
    public Observable<Unit> ReloadObservable => reloadSubject.Merge(TimeUtility.GetNewDayObservable());

    /// <summary>No term, or one without times, is always open.</summary>
    public static bool InTerm(long current, Term? term) =>
        term is null or { StartTime: 0, EndTime: 0 } || TimeExtention.IsBetween(current, term.StartTime, term.EndTime);

    public PackShopInfo? FindPackShop(string shopId) =>
        PackageInfos.Concat(LimitedPackageInfos).FirstOrDefault(shop => shop.ShopId == shopId);

    /// <summary>After a failure only the passes are left.</summary>
    /// <param name="isRefresh">Often follows a payment, which would seem to have failed if the player were asked to try again.</param>
    public async Task LoadShopInfoAsync(bool isRefresh = false)
    {
        var request = new ClientVersion { ClientVersion_ = Device.Version };
        var reply = await network.TryCallAsync(
            to => new Billing.BillingClient(to).GetAsync(request),
            notifyRule: isRefresh ? NetworkErrorNotifyRule.Ignore : NetworkErrorNotifyRule.OpenTiming, repeatable: true);
        Apply(reply ?? new VoziShopInfo(), TimeUtility.GetCurrentUnixTimestampMillis());
        if (reply is null) return;

        SubscriptionInfos = [.. reply.SubscriptionShopInfoList.Select(ToItem)];
        accountModel.UpdateSubscriptionStatus(reply.SubscriptionInfo);
    }

    /// <summary>Null if it has failed.</summary>
    public static async Task<PurchaseResult?> RestoreSubscriptionAsync(ulong mid, ProductInfoV2 productInfo) =>
        await BillingManager.RestoreSubscriptionAsync(mid, productInfo) is { } reply
            ? new(new(PurchaseErrorCode.SUCCESS, Message: "", Param: null, reply))
            : null;

    public void Dispose()
    {
        reloadSubject.Clear();
        timers.Dispose();
    }

    internal void Apply(VoziShopInfo offer, long now)
    {
        TimesaleInfo = offer.VoziSaleShopInfo is { ProductInfoList: [{ BannerUrl: not "" }] } sale && InTerm(now, sale.Term) ? sale : null;
        PackageInfos = [.. offer.VoziPackShopInfoList.Where(IsOffered)];
        LimitedPackageInfos = [.. offer.LimitedPackShopInfoList.Where(IsOffered)];
        MainInfo = offer.MainVoziShopInfo is { } main && InTerm(now, main.Term) ? main : null;
        PurchaseBonusProgress = offer.MonthTotalBonusProgress;

        timers.Clear();
        Term?[] terms = [TimesaleInfo?.Term, .. PackageInfos.Concat(LimitedPackageInfos).Select(shop => shop.Term), MainInfo?.Term];
        var ends = terms.Select(term => term?.EndTime ?? 0).Where(end => end > now);
        foreach (var end in ends.Distinct())
        {
            var time = TimeUtility.ServerTimeToUtcDateTime(end) + ReloadDelay;
            TimeUtility.GetReachedObservable(time).Subscribe(reloadSubject.Raise).AddTo(timers);
        }

        bool IsOffered(PackShopInfo shop) => shop.ProductInfoList.Count > 0 && InTerm(now, shop.Term);
    }

    SubscriptionItem ToItem(SubscriptionProductInfo info) =>
        new(info, new(info.ProductInfo.ProductId, info.Price), accountModel.IsSubscribedSubscription(info.ProductInfo.ProductId));
}
