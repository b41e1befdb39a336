namespace Varnel.Ostrel.Server.Room;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;

/// <summary>
/// A neighbour's daily round: they water their own tree and the one next door, and harvest their own. Whoever isn't away looks after
/// room and clothes, too.
/// </summary>
sealed class TendTrees : AgendaEntry
{
    /// <summary>0 for the last house.</summary>
    public long NextDoor { get; set; }

    protected internal override bool IsHabit => true;

    protected internal override void Run(Call call)
    {
        call.Grow(exp: 0, refill: true);
        foreach (var owner in new[] { call.Me, NextDoor }.Where(owner => owner != 0 && Trees.Describe(call, owner).Waterable))
            Trees.Water(call, owner, ActionFrom.RandomVisit);
        if (Trees.Describe(call, call.Me).FruitsInfo is not null) Trees.Harvest(call, call.Me);
        if (call.Now - call.Get<Neighbour>(call.Me).LastSeen(call.Now) < Time.Day) Seasons.Follow(call);
        call.Later(call.Now + Time.Day, this);
    }
}
