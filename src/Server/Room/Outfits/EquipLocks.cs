namespace Varnel.Ostrel.Server.Room;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;
using ItemInfo = Varnel.Ostrel.Proto.EquipLockSetting.ItemInfo;

/// <summary>What a player has locked on the avatars, by kind and by item.</summary>
public sealed class EquipLocks : Document
{
    public ItemInfo Info { get; set; } = new()
    {
        ItemTypeLockAllMap =
        {
            [AllLockType.AccessoryMain.WireName()] = false,
            [AllLockType.AccessoryHair.WireName()] = false,
            [AllLockType.AccessorySkin.WireName()] = false,
        },
    };
}
