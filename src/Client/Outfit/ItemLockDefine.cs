namespace Varnel.Ostrel.Outfit;

using Varnel.Ostrel.Proto;

/// <summary>Which item types each kind of equip lock covers. What is worn on the back belongs to none.</summary>
public static class ItemLockDefine
{
    public static readonly IReadOnlyDictionary<AllLockType, ItemType[]> EquipLockTypeToItemTypeDict =
        new Dictionary<AllLockType, ItemType[]>
        {
            [AllLockType.AccessoryMain] =
                [ItemType.AccessoryHead, ItemType.AccessoryBody, ItemType.AccessoryFace, ItemType.AccessoryLeft, ItemType.AccessoryRight],
            [AllLockType.AccessoryHair] = [ItemType.AccessoryHair],
            [AllLockType.AccessorySkin] = [ItemType.AccessorySkin, ItemType.AccessoryEyemask],
        };

    public static IReadOnlyList<ItemType> EquipLockTypeToItemType(AllLockType type) =>
        EquipLockTypeToItemTypeDict.GetValueOrDefault(type, []);
}
