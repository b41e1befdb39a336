/*
 * Keeps the friendships and requests between players, and the points that friends earn for each
 * other. A pair has two records, one under each player with the other's number as id, and Set
 * writes both by running SetSide once as each player. Points lie with the player who benefits:
 * Earn writes to the friend's record, and the methods that read points use the acting player's
 * own. Old points are left out on reading, by Counting.
 */
namespace Varnel.Ostrel.Server.People;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Friend;
using Varnel.Ostrel.Server.World;

/// <summary>How the acting player stands with others. Whether a step is allowed is the caller's to check.</summary>
public static class Friendships
{
    public static Friendship With(Call call, long other) => call.Get<Friendship>(call.Me, $"{other}");

    public static bool IsFriend(Call call, long other) => With(call, other).Status == FriendStatus.Friend;

    /// <summary>Friends, sent or received requests, newest first. Hidden players are among them.</summary>
    public static IEnumerable<Friendship> All(Call call, FriendStatus status = FriendStatus.Friend) =>
        call.All<Friendship>(call.Me).Where(side => side.Status == status).OrderByDescending(side => side.Since).ThenBy(side => side.Other);

    /// <summary>Sets both sides: when one is applying, the other is accepting. With the friendship its points and tags end.</summary>
    public static void Set(Call call, long other, FriendStatus status)
    {
        if (other == call.Me) throw new Refusal("自分とはフレンドになれません。");

        // Listeners run before either side changes, so they still find the friendship and its
        // points. Dropping a mere request doesn't call them.
        if (status != FriendStatus.Friend && IsFriend(call, other))
        {
            foreach (var listener in Hooks.Of<IPartingListener>()) listener.Parting(call, other);
        }
        SetSide(call, other, status);
        // The other side gets the mirrored status: if player 1 is Applying to player 2, then 2 is
        // Accepting towards 1. Friend and NoneFriend are the same on both sides.
        SetSide(call.As(other), call.Me, status switch
        {
            FriendStatus.Applying => FriendStatus.Accepting,
            FriendStatus.Accepting => FriendStatus.Applying,
            _ => status,
        });
    }

    /// <summary>Counts a deed of the acting player for a friend: the friend sees its points. Between strangers it does nothing.</summary>
    public static void Earn(Call call, long friend, FriendPointKind kind)
    {
        if (!IsFriend(call, friend)) return;

        var theirs = With(call.As(friend), call.Me);
        // Under true is what this kind has already earned today, under false all else that still
        // counts.
        var gains = Counting(call, theirs).ToLookup(gain => gain.Day == call.Today && gain.Kind == kind);
        var amount = call.Rules.Of<FriendshipRules>().Points[kind];
        // Keeps one gain per day and kind: with 10 from earlier today and 5 for this deed, a
        // single gain of 15 is stored. Gains that are too old drop out of the list here.
        call.Edit(theirs).Points = [.. gains[false], new(call.Today, kind, amount + gains[true].Sum(gain => gain.Amount))];
    }

    public static FriendPoint PointsWith(Call call, long other)
    {
        // A kind without gains gives an empty group, so its sum is 0.
        var gains = Counting(call, With(call, other)).ToLookup(gain => gain.Kind, gain => gain.Amount);
        return new FriendPoint
        {
            WaterHarvest = gains[FriendPointKind.WaterHarvest].Sum(),
            Gift = gains[FriendPointKind.Gift].Sum(),
            Peloranote = gains[FriendPointKind.Note].Sum(),
        };
    }

    public static int TotalWith(Call call, long other) => Counting(call, With(call, other)).Sum(gain => gain.Amount);

    public static FriendPointRank RankWith(Call call, long other)
    {
        var least = call.Rules.Settings.FriendSetting.FriendPointRank;
        // The first arm that fits wins, so the bounds must be tested from the highest down.
        // Whoever isn't a friend has no rank, whatever the points.
        return TotalWith(call, other) switch
        {
            _ when !IsFriend(call, other) => FriendPointRank.NoneRank,
            var points when points >= least.MinLoyal => FriendPointRank.Loyal,
            var points when points >= least.MinRegular => FriendPointRank.Regular,
            var points when points >= least.MinNormal => FriendPointRank.Normal,
            _ => FriendPointRank.NoneRank,
        };
    }

    static void SetSide(Call call, long other, FriendStatus status)
    {
        // An unchanged status keeps the record as it is, with its date, tag and points.
        if (With(call, other).Status == status) return;

        // Deleting first makes the Edit below start afresh, so nothing carries over from the old
        // status. NoneFriend is stored as no record at all.
        call.Delete<Friendship>(call.Me, $"{other}");
        if (status == FriendStatus.NoneFriend) return;

        var side = call.Edit<Friendship>(call.Me, $"{other}");
        side.Status = status;
        side.Since = call.Now;
    }

    static IEnumerable<Friendship.Gain> Counting(Call call, Friendship side)
    {
        // Today is one of the days: with 7 days on the 10th, the 3rd is too old and the 4th to the
        // 10th count.
        var tooOld = call.Today.AddDays(-call.Rules.Settings.FriendSetting.FriendPointAggregateDays);
        return side.Points.Where(gain => gain.Day > tooOld);
    }
}
