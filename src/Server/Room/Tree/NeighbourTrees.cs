namespace Varnel.Ostrel.Server.Room;

using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;

/// <summary>The neighbours' trees begin at all stages, a third of them ripe, and are tended each day.</summary>
sealed class NeighbourTrees : INeighbourTrait
{
    public void Give(Call call, Neighbour neighbour)
    {
        var rules = call.Rules.Of<TreeRules>();
        var tree = call.Edit<TreeState>(call.Me);
        if (neighbour.Number % 3 == 0) tree.FruitUntil = call.Now + rules.FruitHours * Time.Hour;
        else tree.Water = neighbour.Number % rules.Waterings;

        var nextDoor = call.Find<Neighbour>(call.Me + 1) is null ? 0 : call.Me + 1;
        call.Later(neighbour.NextSeen(call.Now), new TendTrees { NextDoor = nextDoor });
    }
}
