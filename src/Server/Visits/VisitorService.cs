/*
 * Leads the player into a room by one of three ways, and lists who has been in theirs. Each way
 * takes the host from the request's code or lets Hosts choose, then passes it to Hosts.Enter. The
 * choice has to come first, because it reads the recent hosts and visit times that Enter
 * overwrites.
 */
namespace Varnel.Ostrel.Server.Visits;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Friends;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.World;

/// <summary>Other players' rooms, and who has visited the player's own. Without a code, the server chooses the host.</summary>
public sealed class VisitorService(World world) : Visitor.VisitorBase
{
    public override Task<VisitorHomeReply> GetVisitorHome(VisitorHomeParam request, ServerCallContext context) =>
        world.Run(context, call => Hosts.Enter(call, request.Mycode == "" ? Hosts.AtRandom(call) : Players.Find(call, request.Mycode)));

    public override Task<VisitorHomeReply> GetFriendVisitorHomeV2(FriendVisitorHomeParam request, ServerCallContext context) =>
        world.Run(context, call =>
        {
            var order = request.OrderParam ?? new() { Type = request.Order };
            var friends = FriendLists.Of(call, request.FilterParam, order);
            // A code wins over everything; a filter by tree makes it a search for fruit, which can
            // end, while the plain round goes on.
            var host = request.Mycode != "" ? Players.Find(call, request.Mycode)
                : request.FilterParam is { CoordeTreeFilterId: not "" } ? Hosts.NextGrower(call, friends)
                : Hosts.NextFriend(call, friends, order.Type);
            var state = call.Edit<VisitState>(call.Me);
            state.LastFriend = host;
            // NextFriend falls back on this place when the friend is gone from the list: after a
            // visit to place 2 it goes on at 3, or at 2 if that friend has left. A host who isn't
            // in the list counts as place 0.
            state.LastPlace = Math.Max(friends.IndexOf(host), 0);
            return Hosts.Enter(call, host);
        });

    public override Task<VisitorHomeReply> GetReturnVisitorHome(ReturnVisitorHomeParam request, ServerCallContext context) =>
        world.Run(context, call =>
        {
            var host = request.Mycode == "" ? Hosts.NextVisitor(call) : Players.Find(call, request.Mycode);
            // Naming a visitor sets where the round begins. Later calls without a code prefer
            // visits from this time on, and turn to earlier ones after those, though trees that
            // the player can help still come first.
            if (request.Mycode != "") call.Edit<VisitState>(call.Me).ReturnFrom = request.ReturnStartTime;
            return Hosts.Enter(call, host);
        });

    public override Task<ReturnListReply> ReturnList(ListParam request, ServerCallContext context) => world.Run(context, call =>
    {
        var (visits, next) = call.Page(Footprints.Of(call), request);
        return new ReturnListReply { Visitors = { visits.Select(visit => Describe(call, visit)) }, NextOffset = next };
    });

    /// <summary>
    /// Time and action are those of the visit, the rest is how things stand between the two players
    /// now.
    /// </summary>
    static VisitorInfo Describe(Call call, Footprints.Footprint visit)
    {
        var visitor = FriendLists.Describe(call, visit.Visitor);
        return new VisitorInfo
        {
            VisitTime = visit.At,
            TreeActionType = visit.Action,
            CanWater = visitor.CanWater,
            CanHarvest = visitor.CanHarvest,
            IsWateredOrHarvested = visitor.IsWateredOrHarvested,
            UserInfo = visitor.UserInfo,
        };
    }
}
