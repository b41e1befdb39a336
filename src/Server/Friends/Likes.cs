/*
 * Keeps the daily like between players. Send refuses unsuitable likes first, then records one in
 * the receiver's LikeState, notifies them and lets NeighbourDeed arrange an answer.
 */
namespace Varnel.Ostrel.Server.Friends;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;

/// <summary>A player may like each room once a day.</summary>
public static class Likes
{
    public static bool HasLiked(Call call, long other) => call.Get<LikeState>(other).Recent.Contains(new(call.Me, call.Today));

    public static void Send(Call call, long other)
    {
        if (other == call.Me || Blocks.Between(call, other)) throw new Refusal("このネスタヴァルにはいいねを送れません。");
        if (HasLiked(call, other)) throw new Refusal("今日はもういいねを送りました。");

        var likes = call.Edit<LikeState>(other);
        likes.Total++;
        // Likes from before yesterday are dropped only here, so readers must still check the day.
        likes.Recent = [.. likes.Recent.Where(like => like.Day >= call.Today.AddDays(-1)), new(call.Me, call.Today)];
        FriendRequests.Tell(call, other, NoticeKey.ReceivedLike);
        NeighbourDeed.Answer(call, other, Deed.Like);
    }
}
