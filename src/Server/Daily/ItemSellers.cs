/*
 * Collects what sells an item as Seller records, from brand stores, gachas and lucky bags, and
 * writes their shops into the item's detail. One of these sellers, the named one, also decides the
 * reply's three flags, so the order in which Fill joins the groups matters to both. The item is
 * replaced by its set first, since offers and prizes are compared with the set's id.
 */
namespace Varnel.Ostrel.Server.Daily;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.Gacha;
using Varnel.Ostrel.Server.Shops;
using Varnel.Ostrel.Server.Stores;
using Varnel.Ostrel.Server.World;

/// <summary>
/// Adds the shops that sell an item, or have sold it, to the item's detail. Clients name the first that is open, or else the one that
/// closed last. So those where it can surely be bought come first, then gachas, then lucky bags, which are sold out at times.
/// </summary>
sealed class ItemSellers : IReplyFiller<ItemDetail>
{
    public void Fill(Call call, long player, ItemDetail reply)
    {
        var item = call.Content.SetOf(call.Item(reply.Id));
        var itemId = item.Id;
        // What is only announced comes with the run of its release.
        var calendar = item.StartAt > call.Now ? new(call.Content, item.StartAt) : call.Calendar;
        // Runs that offer the item are split by what Sells answers. A lookup gives an empty group
        // for a missing key, so both groups can be read below without a check.
        var stores = StoreRun.Latest(call, calendar).Where(run => run.Offers.Any(offer => offer.ItemId == itemId))
            .ToLookup(run => run.Sells(itemId), Describe);
        List<Seller> sellers = [.. stores[true], .. Gachas(call, itemId), .. Bags(call, itemId), .. stores[false]];
        // Without this return, Last below would throw on an empty list.
        if (sellers.Count == 0) return;

        reply.ShopList.AddRange(sellers.Select(seller => seller.Shop));
        // Takes the first in list order that hasn't ended, or else the one with the latest end.
        // With ends at 50 and 80, the second is named both at 60, as the only one still open, and
        // at 100, as the last to close.
        var named = sellers.Find(seller => call.Now < seller.Shop.EndTime) ?? sellers.OrderBy(seller => seller.Shop.EndTime).Last();
        reply.IsLimited = named.IsLimited;
        reply.IsGachaPresent = named.IsPresent;
        reply.IsExclusiveGacha = named.IsExclusive;
    }

    static Seller Describe(StoreRun run) => new(
        new()
        {
            StoreType = run.Store.Detail.StoreType,
            Name = run.Store.Detail.Name,
            MainId = run.Id,
            StartTime = run.Period.Start,
            EndTime = run.Period.End,
        },
        run.Store.Detail.LockedPageInfo is not null);

    /// <summary>
    /// An item can be drawn from one of a theme's gachas or come as a present beside them. Being
    /// drawn wins: only if no gacha gives it is the seller marked as a present, with the theme's
    /// first gacha as SubId and the end that PresentEnd gives. Themes are ordered by the end of
    /// their run, even where the seller's own end differs.
    /// </summary>
    static IEnumerable<Seller> Gachas(Call call, string itemId) =>
        from theme in call.Content.All<GachaTheme>()
        where !GachaThemes.IsTutorial(theme)
        let detail = theme.Detail
        let period = call.Calendar.Latest(theme)
        let drawn = detail.DetailInfoList.FirstOrDefault(gacha => Gives(gacha, itemId))
        where period is not null && (drawn is not null || detail.PresentInfoList.Any(present => present.ItemId == itemId))
        orderby period.End descending
        select new Seller(
            new()
            {
                StoreType = detail.CurrencyType == "zorido" ? StoreType.ZoridoGacha : StoreType.Gacha,
                Name = detail.Name,
                MainId = $"{theme.Id}",
                SubId = $"{(drawn ?? detail.DetailInfoList[0]).GachaId}",
                StartTime = period.Start,
                EndTime = drawn is null ? GachaThemes.PresentEnd(theme, period) : period.End,
            },
            detail.LockedPageInfo is not null, IsPresent: drawn is null, IsExclusive: detail.ExclusiveTicketId != "");

    static bool Gives(DetailInfo gacha, string itemId) =>
        gacha.ItemList.Any(reward => reward.ItemList.Any(item => item.ItemId == itemId));

    static IEnumerable<Seller> Bags(Call call, string itemId) =>
        from shop in call.Content.All<BagShop>()
        let period = call.Calendar.Latest(shop)
        where period is not null && shop.Detail.ItemList.Any(item => item.ItemId == itemId)
        select new Seller(
            new()
            {
                StoreType = shop.Detail.StoreType,
                Name = shop.Detail.ShopName,
                MainId = shop.Id,
                StartTime = period.Start,
                EndTime = period.End,
            },
            shop.Detail.LockedPageInfo is not null);

    /// <summary>
    /// Carries the flags beside the shop until one seller is chosen. The last two default to false
    /// because only gachas set them.
    /// </summary>
    sealed record Seller(ShopDetailInfo Shop, bool IsLimited, bool IsPresent = false, bool IsExclusive = false);
}
