/*
 * Answers with a page of the footprints left with the caller, each joined with a description of
 * its visitor.
 */
namespace Varnel.Ostrel.Server.Friends;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>Who has visited the player.</summary>
public sealed class VisitorService(World world) : Visitor.VisitorBase
{
    // TODO(Visit): the three calls that answer with a room
    public override Task<ReturnListReply> ReturnList(ListParam request, ServerCallContext context) => world.Run(context, call =>
    {
        // Paging comes before Describe, so only the visitors on the page are looked up.
        var (visits, next) = call.Page(Footprints.Of(call), request);
        return new ReturnListReply { Visitors = { visits.Select(visit => Describe(call, visit)) }, NextOffset = next };
    });

    /// <summary>
    /// Time and action come from the footprint as it was recorded, but the watering and harvest
    /// flags come from FriendLists at the time of the call.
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
