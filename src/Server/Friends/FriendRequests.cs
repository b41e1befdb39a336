/*
 * Moves the relation between the acting player and another through its states, always from the
 * acting player's side. Each step first checks that the relation is in the state it starts from
 * and refuses otherwise, so a late or repeated request changes nothing. Badges, pushes and the
 * neighbours' answers come after the new state is set, since they build on it.
 */
namespace Varnel.Ostrel.Server.Friends;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Daily;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.World;

/// <summary>The steps into and out of a friendship, as the acting player takes them.</summary>
public static class FriendRequests
{
    const string Gone = "このフレンド申請はもうありません。";

    /// <summary>Asking someone who has asked already is accepting.</summary>
    public static void Send(Call call, long other)
    {
        if (Blocks.Between(call, other)) throw new Refusal("このプレイヤーにはフレンド申請できません。");
        switch (Friendships.With(call, other).Status)
        {
            case FriendStatus.Friend: throw new Refusal("すでにフレンドです。");
            case FriendStatus.Applying: throw new Refusal("すでにフレンド申請しています。");
            case FriendStatus.Accepting: Accept(call, other); break;
            default: Ask(call, other); break;
        }
        // Reached by a new request and by one that turned into an acceptance; the refusals above
        // throw and count nothing.
        call.Count(QuestTask.FriendRequest);
    }

    public static void Accept(Call call, long other)
    {
        Need(call, other, FriendStatus.Accepting, Gone);
        // Checked again although Ask did so, because either list may have filled up while the
        // request was waiting.
        NeedRoom(call, other);
        Friendships.Set(call, other, FriendStatus.Friend);
        call.Count(QuestTask.FriendCountTotal);
        call.As(other).Count(QuestTask.FriendCountTotal);
        Tell(call, other, NoticeKey.FriendReqAllow);
        Pushes.Send(call, other, PushType.FriendRequestAccepted);
        // Must come after the state is set: the badge goes only if no visible request is left.
        FriendBadges.Settle(call);
    }

    public static void Reject(Call call, long other)
    {
        End(call, other, FriendStatus.Accepting, Gone);
        FriendBadges.Settle(call);
    }

    public static void Cancel(Call call, long other) => End(call, other, FriendStatus.Applying, "この申請にはもう返事が届いています。");

    /// <summary>A neighbour takes it as if they had asked and been declined.</summary>
    public static void Unfriend(Call call, long other)
    {
        End(call, other, FriendStatus.Friend, "このプレイヤーはフレンドではありません。");
        if (Neighbours.IsOne(call, other)) call.Edit<LastRequest>(other, $"{call.Me}").At = call.Now;
    }

    /// <summary>Whether the acting player may have another friend. Hidden ones take a place too.</summary>
    public static bool HasRoom(Call call) => Friendships.All(call).Count() < Limits.Of(call, call.Me).FriendMax;

    /// <summary>Raises a badge for the other, unless they hide the acting player.</summary>
    internal static void Tell(Call call, long other, NoticeKey key)
    {
        // Seen from the other's side, since it is their view of the acting player that decides.
        if (Blocks.Sees(call.As(other), call.Me)) call.Notify(other, key);
    }

    static void Ask(Call call, long other)
    {
        NeedRoom(call, other);
        Friendships.Set(call, other, FriendStatus.Applying);
        Tell(call, other, NoticeKey.Friend);
        Pushes.Send(call, other, PushType.FriendRequestReceived);
        // Comes last, when the request to be answered already stands.
        NeighbourDeed.Answer(call, other, Deed.AnswerRequest);
    }

    /// <summary>
    /// Ends a relation only from the expected state. So Cancel can't undo a friendship if the other
    /// has accepted in the meantime.
    /// </summary>
    static void End(Call call, long other, FriendStatus status, string refusal)
    {
        Need(call, other, status, refusal);
        Friendships.Set(call, other, FriendStatus.NoneFriend);
    }

    static void Need(Call call, long other, FriendStatus status, string refusal)
    {
        if (Friendships.With(call, other).Status != status) throw new Refusal(refusal);
    }

    static void NeedRoom(Call call, long other)
    {
        // With a limit of 50, the 50th friend still fits and the 51st is refused. Both sides need
        // a free place, and the two texts tell whose list is full.
        if (!HasRoom(call)) throw new Refusal("フレンドの数が上限に達しています。");
        if (!HasRoom(call.As(other))) throw new Refusal("相手のフレンドの数が上限に達しています。");
    }
}
