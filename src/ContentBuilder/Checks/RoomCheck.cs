/*
 * Checks a room in two passes: first each slot it lists, for a known name and an item of the
 * matching type, then each type that a room must have.
 */
using ContentBuilder.Master;
using Varnel.Ostrel.Proto;

namespace ContentBuilder.Checks;

/// <summary>Rooms leave none of the fixed slots empty, and each slot holds an item of its kind.</summary>
static class RoomCheck
{
    /// <summary>
    /// Slots of other types may be left out, but are checked when present.
    /// </summary>
    static readonly ItemType[] always =
    [
        ItemType.Tree, ItemType.Bed, ItemType.Bath, ItemType.Toilet, ItemType.Fence, ItemType.DecoLeft, ItemType.DecoCenter, ItemType.DecoRight,
        ItemType.Ground, ItemType.Pot, ItemType.SkyDecoTop, ItemType.SkyDecoBottom, ItemType.Sky,
    ];

    public static IEnumerable<ContentException> Faults(MessageFile<PotEquipItemInfo> file, ItemTable items)
    {
        var slots = file.Message.EquipItems;
        foreach (var slot in slots)
        {
            if (!WireNames.TryParse<ItemType>(slot.Position, out var type)) yield return file.Fault(slot.Position, $"there is no slot '{slot.Position}'");
            else if (items.TypeOf(slot.ItemId) != type) yield return file.Fault(slot.ItemId, $"{slot.Position}: '{slot.ItemId}' is no such item");
        }
        // Only the position counts here, so a slot with a wrong item isn't reported as empty too.
        foreach (var type in always)
            if (type.WireName() is var name && !slots.Any(slot => slot.Position == name)) yield return file.Fault("equipItems", $"{name} is empty");
    }
}
