namespace Varnel.Ostrel.Server.Room;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>The content's whole outfits and layouts. Each caller gets a copy.</summary>
public static class Presets
{
    public static Coordinate Look(this Content content, string name) => content.Get<Coordinate>(name).Clone().Complete();

    public static PotEquipItemInfo Room(this Content content, string name) => content.Get<PotEquipItemInfo>(name).Clone();
}
