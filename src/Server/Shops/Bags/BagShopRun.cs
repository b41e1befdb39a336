/*
 * Joins a bag shop, its latest run and the acting call, and answers from them what the shop shows
 * and sells. Find makes the object, and BagOf turns an id into a bag of this shop for StockOf and
 * Buy. Sales are kept in StoreSales documents under one key per run: once for the buyer, which the
 * buy limit reads, and once for id 0, which the shared stock reads. Buy checks, counts and
 * charges, then gives what Fill puts into the bag.
 */
namespace Varnel.Ostrel.Server.Shops;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.LuckyBag;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.Stores;
using Varnel.Ostrel.Server.World;
using BagStatus = Varnel.Ostrel.Proto.LuckyBag.StockStatus;
using BagStock = Varnel.Ostrel.Proto.LuckyBag.StockInfo;

/// <summary>A bag shop's present or last run, as the acting player sees it.</summary>
public sealed class BagShopRun(Call call, BagShop shop, Period period)
{
    const long Everybody = 0;

    /// <summary>Stock is low from this share of it down.</summary>
    const double LowShare = 0.2;

    public BagShop Shop => shop;
    public bool IsOver => call.Now >= period.End;
    /// <summary>
    /// A shop without a locked page is open to everybody; with one, a player who holds no
    /// invitation is locked out.
    /// </summary>
    public bool IsLocked => shop.Detail.LockedPageInfo is { } page && call.StockOf(page.InvitationId) == 0;

    /// <summary>
    /// The round gives each run counts of its own, so limits and shared stock start afresh in the
    /// next.
    /// </summary>
    string Key => $"{shop.Id}/{period.Round}";

    /// <summary>A shop that has never opened is refused.</summary>
    public static BagShopRun Find(Call call, string shopId) =>
        call.Content.Find<BagShop>(shopId) is { } shop && call.Calendar.Latest(shop) is { } period
            ? new(call, shop, period)
            : throw new Refusal("ショップが見つかりませんでした。");

    /// <summary>The certain items piece by piece, then others by the odds.</summary>
    public static List<Reward> Fill(Bag bag, Random random)
    {
        // ItemNum includes the certain pieces: with ItemNum 5 and certain quantities 2 and 1, two
        // prizes are drawn. Prizes that share an item with the certain ones are left out first, so
        // the draw can't repeat those.
        var certain = bag.Product.MustGetItemList;
        var prizes = bag.Prizes.Where(prize => !prize.Reward.ItemList.Any(item => certain.Any(other => other.ItemId == item.ItemId)));
        var drawn = random.PickSeveral(prizes, bag.Product.ItemNum - certain.Sum(item => item.Qty), prize => prize.Percent)
            .SelectMany(prize => prize.Reward.ItemList);
        return [.. certain.SelectMany(item => Enumerable.Repeat(new Reward { ItemId = item.ItemId, Qty = 1 }, item.Qty)), .. drawn];
    }

    public Bag BagOf(string bagId) =>
        shop.Bags.FirstOrDefault(bag => bag.Product.LuckyBagId == bagId) ?? throw new Refusal("商品が見つかりませんでした。");

    /// <summary>
    /// The reply starts as a copy of the shop's detail, so lists and flags are added without
    /// changing the content.
    /// </summary>
    public ShopReply Describe() => new(shop.Detail)
    {
        CoordinateList = { shop.Looks.Select(call.Content.Look) },
        ProductInfoList = { shop.Bags.Select(Describe) },
        IsLocked = IsLocked,
        StockUpdateInterval = IsOver ? 0 : shop.Detail.StockUpdateInterval,
    };

    public Proto.Store.StoreInfo ListEntry() => new()
    {
        Type = shop.Detail.StoreType,
        Id = shop.Id,
        Name = shop.Detail.ShopName,
        Thumbnail = shop.Thumbnail,
        StartDate = period.Start,
        EndDate = period.End,
        IsLastDay = period.IsLastDay(call.Now),
        InvitationId = shop.Detail.LockedPageInfo?.InvitationId ?? "",
        IsLocked = IsLocked,
    };

    public BagStock StockOf(Bag bag)
    {
        // A stock of 0 in the content means unlimited, which clients are told as -1.
        if (bag.Stock == 0) return new() { Stock = -1, StockStatus = BagStatus.InfiniteStock };

        var soldToTown = StoreRun.SoldToTown(call, period, bag.Stock, bag.SellsOutHours);
        // With a stock of 100, 70 sold to the town and 12 to players, 18 are left, which is low as
        // it is within 20. The floor of 0 is for when both counts together pass the stock.
        var left = (int)Math.Max(0, bag.Stock - soldToTown - Sold(Everybody, bag));
        var status = left == 0 ? BagStatus.NoStock : left <= bag.Stock * LowShare ? BagStatus.LowStock : BagStatus.InStock;
        return new() { Stock = left, StockStatus = status };
    }

    /// <param name="offersTicket">The ticket is taken only if the bag is sold out.</param>
    public BuyReply Buy(Bag bag, int shownPrice, bool offersTicket)
    {
        var product = bag.Product;
        if (IsOver) throw new Refusal("このショップは終了しました。");
        if (IsLocked) throw new Refusal("購入するには招待状が必要です。");
        if (product.BuyLimit > 0 && Sold(call.Me, bag) >= product.BuyLimit) throw new Refusal("購入できる回数の上限に達しています。");

        var source = Source.Shop with { Detail = shop.Detail.ShopName };
        // A bag bought with a ticket lies beyond the shared stock, so it isn't added to the shared
        // count. The buyer's own count below grows either way, so the limit covers tickets too.
        if (StockOf(bag).StockStatus != BagStatus.NoStock) CountSale(Everybody, bag);
        else if (offersTicket) StorePurchases.TakeBreachTicket(call, source);
        else throw new Refusal("売り切れました。");

        call.Pay(Wallet.VoziId, product.Price, shownPrice, source);
        CountSale(call.Me, bag);
        // Each piece is shown by itself, also where two are alike.
        var pieces = Fill(bag, call.Random);
        call.Give(call.Me, pieces, source);
        return new()
        {
            ItemList = { pieces },
            BonusItemList = { call.Give(call.Me, bag.Bonus, source) },
        };
    }

    ProductInfo Describe(Bag bag) => new(bag.Product) { StockInfo = StockOf(bag), BuyCount = Sold(call.Me, bag) };

    int Sold(long buyer, Bag bag) => call.Get<StoreSales>(buyer, Key).Of(bag.Product.LuckyBagId);

    void CountSale(long buyer, Bag bag) => call.Edit<StoreSales>(buyer, Key).Add(bag.Product.LuckyBagId, 1);
}
