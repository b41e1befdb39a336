namespace Varnel.Ostrel.Server.Room;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;

/// <summary>A neighbour drops in and waters a player's tree, if it takes water. A friend picks their share of a fruit.</summary>
public sealed class NeighbourWaters : AgendaEntry
{
    public long TreeOwner { get; set; }

    protected internal override void Run(Call call)
    {
        if (Blocks.Between(call, TreeOwner)) return;

        Neighbours.DropIn(call);

        // Neighbours look after their avatars before they go out.
        call.Grow(exp: 0, refill: true);
        var tree = Trees.Describe(call, TreeOwner);
        if (tree.Waterable) Trees.Water(call, TreeOwner, ActionFrom.RandomVisit);
        else if (tree.FruitsInfo is { Harvestable: true }) Trees.Harvest(call, TreeOwner);
    }
}
