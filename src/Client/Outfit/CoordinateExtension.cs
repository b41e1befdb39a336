namespace Varnel.Ostrel.Outfit;

using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;

public static class CoordinateExtension
{
    /// <summary>Takes the accessories of these types off the given outfit itself and returns it. Unknown items stay.</summary>
    public static Coordinate GetCoordinatesExcludeType(
        this Coordinate coordinate, IItemMasterHolder itemMaster, params IReadOnlyList<ItemType> types)
    {
        var accessories = coordinate.Wearing.Accessories;
        for (var at = accessories.Count - 1; at >= 0; at--)
            if (itemMaster.TryGet(accessories[at].Id, out var master) && types.Contains(master.Type)) accessories.RemoveAt(at);
        return coordinate;
    }
}
