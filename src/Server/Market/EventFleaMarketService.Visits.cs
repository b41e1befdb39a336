/*
 * Lets the acting player look into other stalls, buy there and keep favourites. The three ways in,
 * by code, at random and from friend to friend, all end in Enter, which checks the market, notes
 * the visit and describes the stall. The Shopper document holds what steers them: Visited, newest
 * first, ranks the random choice, and LastFriend marks the place in the round of friends.
 */
namespace Varnel.Ostrel.Server.Market;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.EventFleaMarket;
using Varnel.Ostrel.Proto.Friend;
using Varnel.Ostrel.Server.Friends;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.World;

// The others' stalls.
partial class EventFleaMarketService
{
    /// <summary>An empty code means the own stall.</summary>
    public override Task<FleaMarketStoreInfo> GetStoreDetail(MycodeRequest request, ServerCallContext context) =>
        world.Run(context, call => Enter(call, request.Mycode == "" ? call.Me : Players.Find(call, request.Mycode)));

    /// <summary>An open stall that the player has never seen, or else the one seen longest ago.</summary>
    public override Task<FleaMarketStoreInfo> GetRandomStoreDetail(Empty request, ServerCallContext context) => world.Run(context, call =>
    {
        var visited = call.Get<Shopper>(call.Me).Visited;
        // Sorted before the shuffle, so that the result depends on the random numbers and not on
        // the order in which accounts are read.
        var keepers = call.All<AccountState>().Select(account => account.Owner).Where(one => one != call.Me).Order().ToArray();
        call.Random.Shuffle(keepers);
        // A keeper's rank is the place in Visited, and those not in it get the count, which is
        // higher than any place. With Visited [7, 4], keeper 9 gets 2, 4 gets 1 and 7 gets 0, so 9
        // is tried first. The sort is stable and keeps the shuffled order among equals.
        var keeper = keepers.OrderByDescending(one => visited.IndexOf(one) is >= 0 and var visitsAgo ? visitsAgo : visited.Count)
            .FirstOrDefault(one => Blocks.Sees(call, one) && Stalls.IsOpen(call, one));
        // FirstOrDefault gives 0 when no open stall is found, so 0 stands for nobody.
        return keeper != 0 ? Enter(call, keeper) : throw new Refusal("いま開いているお店はありません。");
    });

    public override Task<FleaMarketStoreInfo> GetRandomFriendStoreDetail(FriendVisitorHomeParam request, ServerCallContext context) =>
        world.Run(context, call =>
        {
            var keeper = request.Mycode == "" ? NextFriend(call, request.OrderParam) : Players.Find(call, request.Mycode);
            // Also noted when a code named the stall, so the round goes on from there next time.
            call.Edit<Shopper>(call.Me).LastFriend = keeper;
            return Enter(call, keeper);
        });

    /// <summary>
    /// Closed stalls are dropped before paging, so they take no room on a page.
    /// </summary>
    public override Task<ListReply> GetOpenFriendShopList(FriendListParam request, ServerCallContext context) => world.Run(context, call =>
        FriendLists.Page(call, FriendLists.Of(call, request).FindAll(friend => Stalls.IsOpen(call, friend)), request.ListParam));

    public override Task<FleaMarketPurchaseReply> PurchaseItem(FleaMarketPurchaseRequest request, ServerCallContext context) =>
        world.Run(context, call =>
        {
            Stalls.NeedTrader(call);
            var keeper = Players.Find(call, request.Mycode);
            var failure = Buying.Buy(call, keeper, request.DisplayId, request.Price);
            // The stall is described after the attempt, whether or not it succeeded, so the client
            // sees what changed.
            return new FleaMarketPurchaseReply
            {
                Success = failure == FleaMarketPurchaseFailureReason.PurchaseFailureReasonNone,
                FailureReason = failure,
                StoreInfo = Stalls.Describe(call, keeper),
            };
        });

    public override Task<Empty> AddToFavorites(MycodeRequest request, ServerCallContext context) => world.Do(context, call =>
    {
        var keeper = Players.Find(call, request.Mycode);
        var favourites = call.Edit<Shopper>(call.Me).Favourites;
        var most = call.Rules.Of<MarketRules>().MostFavourites;
        if (keeper == call.Me) throw new Refusal("自分のお店はお気に入りに追加できません。");

        // Taken out first, so that adding a favourite again moves it to the front and needs no
        // extra room. With a limit of 3 and three favourites, a fourth is refused, but one of the
        // three passes, as two are left at the count.
        favourites.Remove(keeper);
        // Blocked keepers don't count, so the stored list can be longer than the limit.
        if (favourites.Count(one => Blocks.Sees(call, one)) >= most) throw new Refusal($"お気に入りは{most}件までです。");

        favourites.Insert(0, keeper);
    });

    /// <summary>
    /// A keeper who isn't among the favourites changes nothing and isn't refused.
    /// </summary>
    public override Task<Empty> RemoveFromFavorites(MycodeRequest request, ServerCallContext context) =>
        world.Do(context, call => call.Edit<Shopper>(call.Me).Favourites.Remove(Players.FindAnyone(call, request.Mycode)));

    /// <summary>Round and round the list, past those who have nothing to sell.</summary>
    static long NextFriend(Call call, FriendOrderParam? order)
    {
        var friends = FriendLists.Of(call, filter: null, order);
        // IndexOf gives -1 for somebody who is no longer in the list, or at the first use, and the
        // round then starts at 0.
        var next = friends.IndexOf(call.Get<Shopper>(call.Me).LastFriend) + 1;
        // The list is turned so that the last friend comes at the end. With friends [5, 8, 9] and
        // 8 visited last, the order is 9, 5, 8. If 8 alone has an open stall, it is chosen again.
        var keeper = friends[next..].Concat(friends[..next]).FirstOrDefault(friend => Stalls.IsOpen(call, friend));
        return keeper != 0 ? keeper : throw new Refusal("お店を開いているフレンドはいません。");
    }

    /// <summary>Notes the visit, and describes the stall.</summary>
    static FleaMarketStoreInfo Enter(Call call, long keeper)
    {
        Stalls.NeedMarket(call);
        // A look at the own stall is no visit and leaves Visited as it is.
        if (keeper != call.Me)
        {
            var shopper = call.Edit<Shopper>(call.Me);
            // Distinct keeps the first of two equal entries, so a repeated visit moves the keeper
            // to the front: [4, 7] becomes [7, 4] after a visit to 7. Take then drops those seen
            // longest ago.
            shopper.Visited = [.. shopper.Visited.Prepend(keeper).Distinct().Take(call.Rules.Of<MarketRules>().MostVisited)];
        }
        return Stalls.Describe(call, keeper);
    }
}
