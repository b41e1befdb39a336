/*
 * Adds what the friend features know to replies that are built elsewhere. The tags are the acting
 * player's own, whichever player the reply is about, while a profile gets the relation between the
 * acting player and the one described.
 */
namespace Varnel.Ostrel.Server.Friends;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;

/// <summary>What other features' replies tell of tags, relations, yells and likes.</summary>
sealed class FriendFields : IReplyFiller<MyHomeInfoReply>, IReplyFiller<UserInfoReply>, IReplyFiller<ProfileInfo>
{
    public void Fill(Call call, long player, MyHomeInfoReply reply) => reply.TagList.Add(FriendTagService.Describe(call));

    public void Fill(Call call, long player, UserInfoReply reply) => reply.FriendTagInfoList.Add(FriendTagService.Describe(call));

    public void Fill(Call call, long player, ProfileInfo reply)
    {
        reply.FriendStatus = Friendships.With(call, player).Status;
        reply.FriendPoint = Friendships.PointsWith(call, player);
        reply.FriendPointRank = Friendships.RankWith(call, player);
        // Hiding goes out as IsBlocking, and the acting player's shutting out as IsLockdown; they
        // come from different checks.
        reply.IsBlocking = Blocks.Hides(call, player);
        reply.IsLockdown = call.Get<BlockState>(call.Me).ShutsOut(player);
        reply.VoziYellButtonStatus = Yells.StatusOf(call, player);
        reply.TotalLikeCount = call.Get<LikeState>(player).Total;
    }
}
