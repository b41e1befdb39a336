namespace Varnel.Ostrel.Server.Friends;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>The badges of requests, yells and visitors, which go with the last one that the player would find.</summary>
static class FriendBadges
{
    /// <summary>After an answer, and after somebody was hidden or blocked.</summary>
    public static void Settle(Call call)
    {
        if (FriendLists.With(call, FriendStatus.Accepting).Count == 0) call.Withdraw(call.Me, NoticeKey.Friend);
        if (Yells.Waiting(call) == 0) call.Withdraw(call.Me, NoticeKey.VoziYellReceive);
        if (Footprints.Of(call).Count == 0) call.Withdraw(call.Me, NoticeKey.Visitor);
    }
}
