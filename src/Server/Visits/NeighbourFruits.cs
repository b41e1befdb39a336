namespace Varnel.Ostrel.Server.Visits;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;

/// <summary>Neighbours have begun to collect most kinds of fruit, so that their books show what they still need.</summary>
sealed class NeighbourFruits : INeighbourTrait
{
    const int MostFruit = 12, Bare = 4;

    public void Give(Call call, Neighbour neighbour)
    {
        var fruits = call.Content.Trees.Select((tree, index) =>
            new Reward { ItemId = tree.FruitId, Qty = (neighbour.Number * 5 + index * 7) % (MostFruit + Bare) - Bare + 1 });
        call.Give(call.Me, fruits.Where(fruit => fruit.Qty > 0), Source.Start);
    }
}
