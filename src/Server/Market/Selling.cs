/*
 * Moves single copies of items between the acting player's bag and their stall, and turns finished
 * sales into money. List takes a copy out of the bag once Obstacle, the price range and the kept
 * copies allow it, then has a customer expected; Withdraw gives the copy back. Reprice and
 * Withdraw both go through FindUnsold, so they only touch goods that are still for sale. Claim
 * pays for the StallSale records, which also feed the monthly limit on last copies.
 */
namespace Varnel.Ostrel.Server.Market;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.EventFleaMarket;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.World;

/// <summary>What the acting player does at their own stall.</summary>
public static class Selling
{
    /// <summary>
    /// Claimed sales older than this many days are deleted, and only their summed revenue stays on
    /// the stall.
    /// </summary>
    const int HistoryDays = 365;

    public static bool IsSaleable(ClientItemMst item) =>
        item is { IsPresent: true, Category: ItemCategory.Fashion or ItemCategory.Pot or ItemCategory.PelorinPerfume };

    /// <summary>Whether there is a copy that is neither worn nor placed.</summary>
    public static bool HasFreeCopy(Call call, string itemId) =>
        call.StockOf(itemId) > Equipment.CountOf(call, call.Me, itemId);

    /// <summary>Last copies count while they are listed, and for the month in which they are sold.</summary>
    public static int LastCopiesLeft(Call call)
    {
        var month = Time.MonthOf(call.Today);
        // A last copy counts through its listing until it is sold and through its StallSale
        // afterwards, so none counts twice. With a limit of 3, one still listed and one sold this
        // month leave 1.
        var used = call.Get<Stall>(call.Me).Unsold().Count(listing => listing.IsLastCopy)
            + call.All<StallSale>(call.Me).Count(sale => sale.WasLastCopy && Time.MonthOf(Time.DayOf(sale.At)) == month);
        return Math.Max(0, Stalls.Terms(call).MaxOnlyOneItemCount - used);
    }

    /// <summary>Why the item can't be listed now; null if it can, once any lock is off.</summary>
    public static string? Obstacle(Call call, ClientItemMst item)
    {
        var stock = call.StockOf(item.Id);
        if (!IsSaleable(item)) return "出品できないアイテムです。";
        if (stock < 1) return "アイテムの数が足りません。";
        if (!HasFreeCopy(call, item.Id)) return "使用中のアイテムは出品できません。";
        if (stock == 1 && LastCopiesLeft(call) == 0) return "1つしか持っていないアイテムは\n今月はもう出品できません。";

        // Sold listings take up room too until they are cleared away, hence the count of all
        // Listings and not of Unsold().
        return call.Get<Stall>(call.Me).Listings.Count >= Stalls.Terms(call).MaxItemCount ? "お店の棚がいっぱいです。" : null;
    }

    public static void List(Call call, string itemId, int price)
    {
        var item = call.Item(itemId);
        if (Obstacle(call, item) is { } obstacle) throw new Refusal(obstacle);

        NeedPrice(call, item, price);
        var stock = call.StockOf(itemId);
        // Refuses when any one kind keeps the whole stock: with 3 copies, 3 kept refuses, while 2
        // kept leaves one to sell.
        if (Hooks.Of<IGoodsKind>().Any(kind => kind.Kept(call, itemId) >= stock)) throw new Refusal("アイテムの数が足りません。");

        call.Take(call.Me, itemId, 1, Stalls.Trade with { Detail = "出品" });
        // The bag doesn't show what has run out, so its place in the cloak could never be freed.
        if (stock == 1) call.Edit<OwnedItem>(call.Me, itemId).InCloak = false;
        // The stock was read before the copy was taken, so 1 means that this copy was the last.
        call.Edit<Stall>(call.Me).Listings.Add(new() { Id = call.NewId(), ItemId = itemId, Price = price, IsLastCopy = stock == 1 });
        StallCustomer.Expect(call);
    }

    public static void Reprice(Call call, string listingId, int price)
    {
        var listing = FindUnsold(call, listingId);
        NeedPrice(call, call.Item(listing.ItemId), price);
        listing.Price = price;
    }

    public static void Withdraw(Call call, string listingId)
    {
        var listing = FindUnsold(call, listingId);
        // Its last-copy mark goes with the listing, so withdrawing also frees that place in the
        // monthly limit.
        call.Edit<Stall>(call.Me).Listings.Remove(listing);
        call.Give(call.Me, [new Reward { ItemId = listing.ItemId, Qty = 1 }], Stalls.Trade with { Detail = "出品の取り下げ", IsNews = false });
    }

    /// <summary>Pays all waiting revenue into the wallet, and tells of each sale with what it has brought.</summary>
    public static List<FleaMarketItemInfo> Claim(Call call)
    {
        // The list is fixed before the loop marks the sales as claimed. Left as a lazy query, it
        // would be filtered again for the sum and could miss them.
        var sales = call.All<StallSale>(call.Me).Where(sale => !sale.IsClaimed).OrderBy(sale => sale.Id, StringComparer.Ordinal).ToList();
        foreach (var sale in sales) call.Edit(sale).IsClaimed = true;
        var revenue = new Reward { ItemId = Wallet.VoziId, Qty = sales.Sum(sale => sale.Revenue) };
        call.Give(call.Me, [revenue], Stalls.Trade with { Detail = "売上" });
        ForgetOldSales(call);
        return sales.ConvertAll(sale => new FleaMarketItemInfo { ItemId = sale.ItemId, Price = sale.Revenue, SoldOut = true });
    }

    static void ForgetOldSales(Call call)
    {
        // Unclaimed sales stay however old they are, since their revenue is still owed.
        var oldest = call.Now - HistoryDays * Time.Day;
        foreach (var sale in call.All<StallSale>(call.Me).Where(sale => sale.IsClaimed && sale.At < oldest))
        {
            call.Edit<Stall>(call.Me).ForgottenRevenue += sale.Revenue;
            call.Delete(sale);
        }
    }

    static void NeedPrice(Call call, ClientItemMst item, int price)
    {
        // Both bounds are allowed prices.
        var (least, _, most) = call.Rules.Of<MarketRules>().PriceOf(item);
        if (price < least || price > most) throw new Refusal(FormattableString.Invariant($"価格は{least:n0}～{most:n0}zuで入力してください。"));
    }

    /// <summary>
    /// Found through Edit, so callers may change the listing they get. A sold one is refused, as
    /// withdrawing it would hand out the item again.
    /// </summary>
    static Listing FindUnsold(Call call, string listingId) => call.Edit<Stall>(call.Me).Listings.Find(one => one.Id == listingId) switch
    {
        null => throw new Refusal("出品が見つかりませんでした。"),
        { IsSold: true } => throw new Refusal("このアイテムはもう売れています。"),
        var listing => listing,
    };
}
