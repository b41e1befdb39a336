using ContentBuilder.Master;
using Google.Protobuf.Reflection;
using Varnel.Ostrel.Proto;

namespace ContentBuilder.Checks;

/// <summary>Rooms leave none of the fixed slots empty, and each slot holds an item of its kind.</summary>
static class RoomCheck
{
    static readonly ItemType[] always =
    [
        ItemType.Tree, ItemType.Bed, ItemType.Bath, ItemType.Toilet, ItemType.Fence, ItemType.DecoLeft, ItemType.DecoCenter, ItemType.DecoRight,
        ItemType.Ground, ItemType.Pot, ItemType.SkyDecoTop, ItemType.SkyDecoBottom, ItemType.Sky,
    ];

    static readonly EnumDescriptor types = ItemTypeReflection.Descriptor.EnumTypes.Single();

    public static IEnumerable<ContentException> Faults(MessageFile<PotEquipItemInfo> file, ItemTable items)
    {
        var slots = file.Message.EquipItems;
        foreach (var slot in slots)
        {
            if (types.FindValueByName(slot.Position) is not { } type) yield return file.Fault(slot.Position, $"there is no slot '{slot.Position}'");
            else if ((int)items.TypeOf(slot.ItemId) != type.Number) yield return file.Fault(slot.ItemId, $"{slot.Position}: '{slot.ItemId}' is no such item");
        }
        foreach (var type in always)
            if (types.FindValueByNumber((int)type).Name is var name && !slots.Any(slot => slot.Position == name)) yield return file.Fault("equipItems", $"{name} is empty");
    }
}
