namespace Varnel.Ostrel.Shop;

using Grpc.Core;
using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Store;
using StoreClient = Varnel.Ostrel.Proto.Store.Store.StoreClient;

/// <summary>The lists of the two store tabs, the open store with its purchases, and the wait for stores that are announced.</summary>
/// <param name="upsertItems">Books rewards and bonus items, with a rank and whether all have it.</param>
public sealed class LimitedStoreModel(
    IAppHandlers handlers, Action<GrpcClientException> checkMaintenance,
    Func<IEnumerable<Reward>, IEnumerable<Reward>?, int, bool, LotteryItems> upsertItems) : AbstractHandler(handlers)
{
    const long RefreshMilliseconds = 3000;

    readonly ThemeCache limited = new(), zorido = new();
    long lastRefreshTime;

    /// <summary>Null after a failure, though a store may still show as it was before.</summary>
    public StoreDetailReply? CurrentDetail { get; private set; }
    public Proto.EventTicketLottery.TicketInfo? CurrentEventTicketInfo { get; private set; }

    /// <summary>As the last list said. Without one the purchase will tell: a store that sells takes them as a rule.</summary>
    public bool CanUseBreachTicket { get; private set; } = true;
    public float ThemeScrollPosition { get; set; }
    public float ZoridoScrollPosition { get; set; }
    public long PremiumOpenNoteStartTime { get; private set; }
    public long PremiumOpenNoteEndTime { get; private set; }

    /// <summary>When the first of the announced stores opens, in UTC.</summary>
    public DateTime EarliestPremiumOpenTime { get; private set; }

    public Property<string> WaitStoreId => Premium.PremiumWaitStoreId;
    public string PremiumOpenId => Premium.PremiumOpenId;
    public string PremiumNoteId => Premium.NoteId;

    IPremiumOpenDetail Premium => UserModel.Account.PremiumWaitInfo;
    static long Now => TimeUtility.GetCurrentUnixTimestampMillis();

    /// <summary>The tab sells something, as its last list said.</summary>
    public bool IsShopOpen(MainCategory category) => CacheOf(category).IsOpen;

    /// <summary>Null until loaded, and after a failure.</summary>
    public IReadOnlyList<ThemeItem>? GetThemes(MainCategory category) => CacheOf(category).Themes;

    public ThemeItem? GetThemeData(string storeId, MainCategory category) =>
        category is MainCategory.Shop or MainCategory.ZoridoShop ? GetThemes(category)?.FirstOrDefault(one => one.Id == storeId) : null;

    public bool HasPremiumOpenCanWait() => limited.Themes?.Any(theme => !theme.HasStarted) ?? false;

    public bool IsPremiumNoteOpen() => PremiumOpenNoteStartTime <= Now && Now <= PremiumOpenNoteEndTime;

    /// <summary>A list is kept until the next minute.</summary>
    public async Task LoadThemeAsync(MainCategory category)
    {
        var cache = CacheOf(category);
        if (cache.Themes is not null && cache.Minute == ShopCalls.ThisMinute) return;

        cache.Minute = ShopCalls.ThisMinute;
        await (cache == limited ? LoadLimitedAsync() : LoadZoridoAsync());
    }

    /// <summary>The next load asks the server, whatever the minute.</summary>
    public void ExpireThemes() => limited.Minute = zorido.Minute = -1;

    public async Task LoadDetailAsync(string storeId)
    {
        CurrentDetail = await CallAsync(to => new StoreClient(to).GetDetailAsync(new StoreGetRequest { StoreId = storeId }));

        // A store without real outfits shows no avatars.
        if (CurrentDetail?.CoordeInfo?.CoordinateList is { } outfits && outfits.All(new Coordinate().Equals)) outfits.Clear();
    }

    /// <summary>What was bought and booked; null if nothing was.</summary>
    public async Task<LotteryItems?> BuyAsync(int price, IReadOnlyList<BuyInfo> purchaseItems)
    {
        if (purchaseItems.Count == 0) return null;

        var request = new StoreBuyRequest { BuyPrice = price, BuyInfoList = { purchaseItems } };
        var reply = await Network.ShopCallAsync(to => new StoreClient(to).BuyAsync(request), checkMaintenance, repeatable: false);
        if (reply is null) return null;

        var bought = upsertItems(reply.ItemList, reply.BonusItemList, -1, false);
        await UserModel.Wallet.LoadBalanceAsync();

        // A bonus may have brought new ones.
        if (purchaseItems.Any(item => item.UseBreachTicket) || UserModel.Wallet.TicketDirty) await UserModel.Wallet.LoadTicketAsync();
        return bought;
    }

    /// <param name="shopId">Empty ends the wait.</param>
    public async Task<PremiumOpenInfoReply?> WaitForShopAsync(string shopId)
    {
        var request = new PremiumOpenWaitParam { PremiumOpenId = PremiumOpenId, StoreId = shopId };
        var reply = await Network.TryCallAsync(
            to => new PremiumOpen.PremiumOpenClient(to).PremiumOpenWaitAsync(request), notifyRule: NetworkErrorNotifyRule.CloseTiming);
        if (reply is null) return null;

        Premium.UpdateInfo(reply.PremiumOpenId, shopId, reply.PageId);
        ApplyWaitCounts(reply);
        return reply;
    }

    /// <summary>Asks once in three seconds at most, and says nothing of a failure.</summary>
    public async Task RefreshWaitCountAsync()
    {
        if (Now - lastRefreshTime <= RefreshMilliseconds) return;

        lastRefreshTime = Now;
        var reply = await Network.TryCallAsync(
            to => new PremiumOpen.PremiumOpenClient(to).PremiumOpenRefreshAsync(new Empty()), notifyRule: NetworkErrorNotifyRule.Ignore);
        if (reply is null) return;

        Premium.UpdateInfo(reply.PremiumOpenId, WaitStoreId.Value, reply.PageId);
        ApplyNoteTerm(reply);
        ApplyWaitCounts(reply);
    }

    ThemeCache CacheOf(MainCategory category) => category switch
    {
        MainCategory.Shop => limited,
        MainCategory.ZoridoShop => zorido,
        _ => throw new NotSupportedException($"{category} lists no stores"),
    };

    Task<T?> CallAsync<T>(Func<CallInvoker, AsyncUnaryCall<T>> call) where T : class => Network.ShopCallAsync(call, checkMaintenance);

    async Task LoadLimitedAsync()
    {
        var reply = await CallAsync(to => new StoreClient(to).GetLimitedStoreListAsync(new Empty()));
        limited.Fill(reply);
        limited.IsOpen = reply?.ShopInfoList.Count > 0;
        if (reply is null) return;

        CanUseBreachTicket = reply.UseBreachTicket;
        CurrentEventTicketInfo = reply.EventLotteryTicketInfo;
        if (reply.PremiumOpenInfo is not { } premium) return;

        Premium.UpdateInfo(premium.PremiumOpenId, WaitStoreId.Value, premium.PageId, premium.StartTime, premium.EndTime);
        ApplyNoteTerm(premium);
        ApplyWaitCounts(premium);
        if (reply.ShopInfoList.Where(store => store.StartDate > Now).MinBy(store => store.StartDate) is { } next)
            EarliestPremiumOpenTime = TimeUtility.ServerTimeToUtcDateTime(next.StartDate);
    }

    async Task LoadZoridoAsync()
    {
        var reply = await CallAsync(to => new StoreClient(to).GetZoridoStoreListV2Async(new Empty()));
        zorido.Fill(reply);
        zorido.IsOpen = reply?.VoziShopIsOpen ?? false;
    }

    void ApplyNoteTerm(PremiumOpenInfoReply premium)
    {
        PremiumOpenNoteStartTime = premium.StartTime;
        PremiumOpenNoteEndTime = premium.EndTime;
    }

    void ApplyWaitCounts(PremiumOpenInfoReply premium)
    {
        foreach (var info in premium.InfoList) GetThemeData(info.StoreId, MainCategory.Shop)?.WaitCount.Value = info.WaitCount;
    }

    sealed class ThemeCache
    {
        public List<ThemeItem>? Themes { get; private set; }
        public long Minute { get; set; }
        public bool IsOpen { get; set; }

        public void Fill(StoreListReply? reply) => Themes = reply?.ShopInfoList.Select(store => new ThemeItem(store)).ToList();
    }
}
