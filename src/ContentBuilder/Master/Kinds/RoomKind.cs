/*
 * Checks rooms in two passes: first that each slot given exists and holds an item of its type,
 * then that no required slot is missing.
 */
using Varnel.Ostrel.Proto;

namespace ContentBuilder.Master.Kinds;

/// <summary>Rooms leave none of the fixed slots empty, and each slot holds an item of its kind.</summary>
sealed class RoomKind() : ContentKind<PotEquipItemInfo>("rooms/*.json")
{
    /// <summary>
    /// These slots must be present in each room. Other item types may be given as slots too, but
    /// are not demanded.
    /// </summary>
    static readonly ItemType[] always =
    [
        ItemType.Tree, ItemType.Bed, ItemType.Bath, ItemType.Toilet, ItemType.Fence, ItemType.DecoLeft, ItemType.DecoCenter,
        ItemType.DecoRight, ItemType.Ground, ItemType.Pot, ItemType.SkyDecoTop, ItemType.SkyDecoBottom, ItemType.Sky,
    ];

    protected override IEnumerable<ContentException> Faults(MessageFile<PotEquipItemInfo> file, Sources sources)
    {
        var slots = file.Message.EquipItems;
        foreach (var slot in slots)
        {
            if (!WireNames.TryParse<ItemType>(slot.Position, out var type))
                yield return file.Fault(slot.Position, $"there is no slot '{slot.Position}'");
            else if (sources.Items.TypeOf(slot.ItemId) != type)
                yield return file.Fault(slot.ItemId, $"{slot.Position}: '{slot.ItemId}' is no such item");
        }
        // Only positions are compared here, by their wire names. A slot with a wrong item counts
        // as filled, and is reported just once, by the loop above.
        foreach (var name in always.Select(type => type.WireName()).Except(slots.Select(slot => slot.Position)))
            yield return file.Fault("equipItems", $"{name} is empty");
    }
}
