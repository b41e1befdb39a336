namespace Varnel.Ostrel.Server.People;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>Whether a shown player is the asker's friend, with rank and tag.</summary>
sealed class UserRelation : IReplyFiller<UserInfo>
{
    public void Fill(Call call, long player, UserInfo reply)
    {
        if (!Friendships.IsFriend(call, player)) return;

        reply.IsFriend = true;
        reply.FriendPointRank = Friendships.RankWith(call, player);
        // The mark waits until the friend is shown again.
        reply.FriendTagId = Blocks.Hides(call, player) ? FriendTagID.TagNone : Friendships.With(call, player).Tag;
    }
}
