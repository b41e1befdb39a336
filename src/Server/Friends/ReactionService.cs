/*
 * Passes likes on to Likes.Send, and reports the caller's total, the counts for today and
 * yesterday, and the rise since the last report.
 */
namespace Varnel.Ostrel.Server.Friends;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.World;

/// <summary>Sends likes and counts those received.</summary>
public sealed class ReactionService(World world) : Reaction.ReactionBase
{
    public override Task<Empty> SendLike(SendLikeRequest request, ServerCallContext context) =>
        world.Do(context, call => Likes.Send(call, Players.Find(call, request.Mycode)));

    public override Task<ReceivedLikeReply> GetReceivedLike(Empty request, ServerCallContext context) => world.Run(context, call =>
    {
        // Reading the counts also writes Seen, hence Edit. With Total 50 and Seen 45 the rise is
        // 5, and asking again without new likes gives 0.
        var likes = call.Edit<LikeState>(call.Me);
        var rise = likes.Total - likes.Seen;
        likes.Seen = likes.Total;
        return new ReceivedLikeReply
        {
            TotalLikeCount = likes.Total,
            TodayLikeCount = likes.Recent.Count(like => like.Day == call.Today),
            YesterdayLikeCount = likes.Recent.Count(like => like.Day == call.Today.AddDays(-1)),
            TotalLikeCountDiff = rise,
        };
    });
}
