/*
 * Describes a tree from the room's tree slot and the rules alone; no watering is read, so
 * Waterable is true for every owner.
 */
namespace Varnel.Ostrel.Server.Room;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>The trees in the players' rooms.</summary>
public static class Trees
{
    public static TreeInfo Describe(Call call, long owner) => new()
    {
        ItemId = call.Get<RoomLayout>(owner).ItemIn(ItemType.Tree),
        MaxWater = call.Rules.Tree.Waterings,
        Waterable = true,
    };
}
