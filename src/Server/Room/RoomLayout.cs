namespace Varnel.Ostrel.Server.Room;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>What stands in a player's room, by slot.</summary>
public sealed class RoomLayout : Document
{
    public List<PotEquipItem> Items { get; set; } = [];

    /// <summary>The item in a slot, or an empty text.</summary>
    public string ItemIn(ItemType slot) => Items.Find(item => item.Position == slot.WireName())?.ItemId ?? "";
}
