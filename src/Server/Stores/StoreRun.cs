namespace Varnel.Ostrel.Server.Stores;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.Store;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.World;

/// <summary>One run of a store as the acting player sees it: stock, limits, locks and prices.</summary>
public sealed class StoreRun(Call call, StoreEntry store, Period period)
{
    const int Unlimited = -1;

    public StoreEntry Store => store;
    public Period Period => period;

    /// <summary>What has been released, or is when the run opens.</summary>
    public IEnumerable<StoreOffer> Offers =>
        store.Offers.Where(offer => !(call.Content.Items.GetValueOrDefault(offer.ItemId)?.StartAt > Math.Max(call.Now, period.Start)));

    public string Id => store.Detail.StoreId;
    public bool IsZorido => store.Detail.StoreType == StoreType.ZoridoStore;
    public bool IsOpen => period.Start <= call.Now && call.Now < period.End;
    public bool IsLocked => store.Detail.LockedPageInfo is { } page && call.StockOf(page.InvitationId) == 0;

    /// <summary>The id of this run's <see cref="StoreSales"/>.</summary>
    public string Key => $"{Id}/{period.Round}";

    /// <summary>Each store that has ever opened, with its present or last run.</summary>
    public static IEnumerable<StoreRun> Latest(Call call) => Latest(call, call.Calendar);

    /// <inheritdoc cref="Latest(Call)"/>
    /// <param name="calendar">That of another day tells of the runs of that day.</param>
    public static IEnumerable<StoreRun> Latest(Call call, Calendar calendar) =>
        from store in call.Content.All<StoreEntry>()
        let period = calendar.Latest(store)
        where period is not null
        select new StoreRun(call, store, period);

    public static IEnumerable<StoreRun> Announced(Call call) =>
        from run in call.Calendar.Coming<StoreEntry>()
        where run.Entry.Announced && call.Now >= PremiumOpenings.AnnouncedAt(call, run.Period.Start)
        select new StoreRun(call, run.Entry, run.Period);

    public static StoreRun Find(Call call, string storeId) =>
        Latest(call).FirstOrDefault(run => run.Id == storeId) ?? throw new Refusal("ショップが見つかりませんでした。");

    /// <summary>The sum of the units' prices, less the last discount that their number reaches, rounded down.</summary>
    public static int PriceOf(IEnumerable<DiscountInfo> tiers, int sum, int units) =>
        (int)((long)sum * (100 - (tiers.LastOrDefault(tier => tier.Count <= units)?.Rate ?? 0)) / 100);

    /// <summary>How much of a stock passers-by have bought. They take all of it in so many hours, with 0 nothing.</summary>
    internal static long SoldToTown(Call call, Period period, int stock, int sellsOutHours) => sellsOutHours == 0
        ? 0
        : stock * (Math.Min(call.Now, period.End) - period.Start) / (sellsOutHours * Time.Hour);

    /// <summary>Its rows in the shop's lists.</summary>
    public IEnumerable<StoreInfo> Entrances() => store.Entrances.Select(entrance => new StoreInfo(entrance)
    {
        StartDate = period.Start,
        EndDate = period.End,
        IsLastDay = IsOpen && period.IsLastDay(call.Now),
        IsLocked = IsLocked,
    });

    /// <summary>Null if it is unlimited.</summary>
    public int? StockOf(StoreOffer offer)
    {
        if (offer.Stock == 0) return null;

        var passersBy = SoldToTown(call, period, offer.Stock, offer.SellsOutHours);
        return (int)Math.Max(0, offer.Stock - passersBy - call.Get<StoreSales>(0, Key).Of(offer.ProductId));
    }

    /// <summary>Whether the player's limit leaves room for so many more.</summary>
    public bool Allows(StoreOffer offer, int units) => offer.Limit == 0 || Bought(offer) + units <= offer.Limit;

    /// <summary>Whether the player can buy the item now.</summary>
    public bool Sells(string itemId) => IsOpen && !IsLocked && Offers.Any(offer =>
        offer.ItemId == itemId && offer.Badges <= BadgeLocks.Count(call) && StockOf(offer) != 0 && Allows(offer, 1));

    public StockInfoList Stocks() => new() { StockList = { Offers.ToDictionary(offer => offer.ProductId, Describe) } };

    /// <summary>A product is reported as unlocked once: in the first detail after its badge.</summary>
    public StoreDetailReply Detail()
    {
        var detail = store.Detail.Clone();
        var (seen, badges) = Offers.Any(offer => offer.Badges > 0) ? BadgeLocks.Look(call) : default;
        detail.CoordeInfo.CoordinateList.AddRange(store.Looks.Select(call.Content.Look));
        detail.IsLocked = IsLocked;
        detail.StockUpdateIntervalMsec = IsOpen && !IsZorido ? call.Rules.Of<StoreRules>().PollSeconds * (int)Time.Second : 0;
        detail.PromotionInfoList.AddRange(Promotions());
        detail.ProductInfoList.AddRange(Offers.Select(offer => new ProductInfo
        {
            ProductId = offer.ProductId,
            ItemList = { new Reward { ItemId = offer.ItemId, Qty = offer.Qty } },
            Description = offer.Description,
            Price = offer.Price,
            StockItemInfo =
                new() { Stock = Describe(offer), BuyLimit = offer.Limit > 0 ? offer.Limit : Unlimited, BuyCount = Bought(offer) },
            ConditionValue = offer.Badges,
            LockStatus = offer.Badges > badges ? StoreProductLockStatus.Locked
                : offer.Badges > seen ? StoreProductLockStatus.Unlocked
                : StoreProductLockStatus.None,
        }));
        return detail;
    }

    int Bought(StoreOffer offer) => call.Get<StoreSales>(call.Me, Key).Of(offer.ProductId);

    StockInfo Describe(StoreOffer offer) => StockOf(offer) is not { } left
        ? new() { Stock = Unlimited, StockStatus = StockStatus.InfiniteStock }
        : new()
        {
            Stock = left,
            StockStatus = left == 0 ? StockStatus.NoStock
                : left <= call.Rules.Of<StoreRules>().LowStock ? StockStatus.LowStock
                : StockStatus.InStock,
        };

    IEnumerable<PromotionInfo> Promotions() =>
        from run in call.Calendar.Running<GachaTheme>()
        where IsOpen && store.PromotedThemeIds.Contains(run.Entry.Id)
        select new PromotionInfo
        {
            ThemeId = run.Entry.Id,
            Title = $"「{run.Entry.Detail.Name}」開催中",
            BannerUrl = run.Entry.Thumbnail,
            Term = new Term { StartTime = run.Period.Start, EndTime = run.Period.End },
        };
}
