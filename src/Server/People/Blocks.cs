namespace Varnel.Ostrel.Server.People;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.World;

/// <summary>Hiding and blocking, as the acting player does and meets them.</summary>
public static class Blocks
{
    public static bool Hides(Call call, long other) => call.Get<BlockState>(call.Me).Hidden.Contains(other);

    /// <summary>Then the other's profile, room and notes are closed to the acting player.</summary>
    public static bool IsBlockedBy(Call call, long other) => call.Get<BlockState>(other).ShutsOut(call.Me);

    /// <summary>Whether either has blocked the other.</summary>
    public static bool Between(Call call, long other) => IsBlockedBy(call, other) || call.Get<BlockState>(call.Me).ShutsOut(other);

    /// <summary>Whether the other may appear in the acting player's lists, feeds and visits: neither hidden, nor blocked, nor gone.</summary>
    public static bool Sees(Call call, long other) =>
        !Hides(call, other) && !Between(call, other) && !call.Get<AccountState>(other).Withdrawn;

    public static void Hide(Call call, long other)
    {
        if (other == call.Me) throw new Refusal("自分を非表示にはできません。");
        if (Hides(call, other)) return;

        call.Edit<BlockState>(call.Me).Hidden.Add(other);
    }

    public static void Unhide(Call call, long other) => call.Edit<BlockState>(call.Me).Hidden.Remove(other);

    /// <summary>Ends friendship, requests and hiding.</summary>
    public static void Block(Call call, long other)
    {
        if (other == call.Me) throw new Refusal("自分をブロックすることはできません。");

        var state = call.Edit<BlockState>(call.Me);
        state.Hidden.Remove(other);
        state.Blocked = [.. state.Blocked.Union([other])];
        Friendships.Set(call, other, FriendStatus.NoneFriend);
        if (call.Get<BlockState>(other) is { AutoBlocks: true } theirs)
            call.Edit(theirs).AutoBlocked = [.. theirs.AutoBlocked.Union([call.Me])];
    }

    public static void Unblock(Call call, long other) => call.Edit<BlockState>(call.Me).Blocked.Remove(other);

    /// <summary>Switched on, it also answers the blocks that stand; switched off, it lifts all that it made.</summary>
    public static void SetAuto(Call call, bool on)
    {
        var blockers = call.All<BlockState>().Where(theirs => theirs.Blocked.Contains(call.Me)).Select(theirs => theirs.Owner);
        var state = call.Edit<BlockState>(call.Me);
        state.AutoBlocks = on;
        state.AutoBlocked = on ? [.. state.AutoBlocked.Union(blockers)] : [];
    }
}
