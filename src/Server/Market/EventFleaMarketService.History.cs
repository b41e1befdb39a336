/*
 * Builds the sales and purchase histories and the lists of favourite and visited stalls. Both
 * histories come from StallSale documents through History, which pages by the id of the last row
 * seen. Both stall lists come from the player's Shopper document through StallList, which pages by
 * offset. Blocks are applied on reading: a blocked player's sale stays without the user, while a
 * blocked stall is left out.
 */
namespace Varnel.Ostrel.Server.Market;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.EventFleaMarket;
using Varnel.Ostrel.Server.Friends;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.World;

// The four lists of the history.
partial class EventFleaMarketService
{
    public override Task<FleaMarketHistoryReply> GetSalesHistory(FleaMarketHistoryRequest request, ServerCallContext context) =>
        world.Run(context, call => History(call, request, call.All<StallSale>(call.Me)));

    /// <summary>
    /// Sales are stored with their keepers, so the player's purchases have to be picked out of
    /// everybody's.
    /// </summary>
    public override Task<FleaMarketHistoryReply> GetPurchaseHistory(FleaMarketHistoryRequest request, ServerCallContext context) =>
        world.Run(context, call => History(call, request, call.All<StallSale>().Where(sale => sale.Buyer == call.Me)));

    public override Task<FleaMarketStoreListReply> GetFavoriteStoreList(FleaMarketStoreListParam request, ServerCallContext context) =>
        world.Run(context, call =>
            StallList(call, request, call.Get<Shopper>(call.Me).Favourites, call.Rules.Of<MarketRules>().MostFavourites));

    public override Task<FleaMarketStoreListReply> GetVisitedStoreList(FleaMarketStoreListParam request, ServerCallContext context) =>
        world.Run(context, call => StallList(call, request, call.Get<Shopper>(call.Me).Visited, call.Rules.Of<MarketRules>().MostVisited));

    static FleaMarketHistoryReply History(Call call, FleaMarketHistoryRequest request, IEnumerable<StallSale> sales)
    {
        // Continues after the last row seen, by id and not by offset, so sales made in between
        // don't shift the pages. With ids c, b, a and a limit of 2, the first page is c and b;
        // asking with LastId b then gives a. An empty LastId starts from the newest.
        var older = sales.Where(sale => request.LastId == "" || string.CompareOrdinal(sale.Id, request.LastId) < 0)
            .OrderByDescending(sale => sale.Id, StringComparer.Ordinal).ToList();
        // Just the limit is passed on, since the rows already begin where the last page ended.
        var (rows, next) = call.Page(older, new ListParam { Limit = request.Limit });
        var stall = call.Get<Stall>(call.Me);
        // Always the player's own takings, in the purchase history too. ForgottenRevenue is added
        // to the sales still stored, and the sum is made in long because it may exceed an int; the
        // reply caps it at int.MaxValue.
        var revenue = stall.ForgottenRevenue + call.All<StallSale>(call.Me).Sum(sale => (long)sale.Revenue);
        // A negative next means that no page follows, and the empty LastId tells the client so.
        // The last row is read just when there is more.
        return new FleaMarketHistoryReply
        {
            List = { rows.Select(sale => Describe(call, sale)) },
            LastId = next < 0 ? "" : rows[^1].Id,
            TotalRevenue = (int)Math.Min(int.MaxValue, revenue),
            RemainingSellLimit = Stalls.SalesLeft(call, stall),
            MaxSellLimit = call.Rules.Of<MarketRules>().SalesADay,
        };
    }

    static FleaMarketHistoryHistory Describe(Call call, StallSale sale)
    {
        // The player is either side of the sale: as buyer they are shown the keeper, as keeper the
        // buyer.
        var other = sale.Buyer == call.Me ? sale.Owner : sale.Buyer;
        var user = Blocks.Sees(call, other) ? call.DescribeBriefly(other) : null;
        return new FleaMarketHistoryHistory { Id = sale.Id, ItemId = sale.ItemId, Time = sale.At, Price = sale.Price, User = user };
    }

    static FleaMarketStoreListReply StallList(Call call, FleaMarketStoreListParam request, IEnumerable<long> keepers, int most)
    {
        var shown = keepers.Where(keeper => Blocks.Sees(call, keeper));
        // Without a known order the stored one stays, which has the latest visit or the latest
        // added favourite first. By login, the most recent comes first.
        var sorted = request.OrderParam?.Type switch
        {
            FleaMarketStoreOrderType.OrderTypeLogin => shown.OrderByDescending(keeper => FriendLists.LastLogin(call, keeper, call.Now)),
            FleaMarketStoreOrderType.OrderTypeName =>
                shown.OrderBy(keeper => SearchText.Fold(call.Get<ProfileState>(keeper).Nickname), StringComparer.Ordinal),
            _ => shown,
        };
        // Reverse turns any order around, the stored one included. The whole list is made before
        // paging because Count covers all visible stalls, not just this page.
        List<long> all = [.. request.OrderParam is { Reverse: true } ? sorted.Reverse() : sorted];
        var (rows, next) = call.Page(all, request.ListParam);
        return new FleaMarketStoreListReply
        {
            StoreList = { rows.Select(keeper => Stalls.Describe(call, keeper)) },
            NextOffset = next,
            Count = all.Count,
            Max = most,
        };
    }
}
