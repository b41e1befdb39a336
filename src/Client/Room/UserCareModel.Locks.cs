/*
 * Keeps which kinds of equipment and which single items are locked for care, as the server last
 * confirmed. Loading replaces the item lists, while an update merges its changes into them. Both
 * change nothing here when the call brings no reply.
 */
namespace Varnel.Ostrel.Room;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.EquipLockSetting;

partial class UserCareModel
{
    /// <summary>
    /// These three keys are the whole set. SetLock passes over other types the server may name, so
    /// a new type needs an entry here first.
    /// </summary>
    readonly Dictionary<AllLockType, bool> careEquipLockItemTypes = new()
    {
        [AllLockType.AccessoryMain] = false,
        [AllLockType.AccessoryHair] = false,
        [AllLockType.AccessorySkin] = false,
    };

    /// <summary>
    /// Set only by a successful load and cleared by ResetLocks. LoadMissingAsync loads again while
    /// it is false.
    /// </summary>
    bool areLocksLoaded;

    public IReadOnlyDictionary<AllLockType, bool> CareEquipLockItemTypes => careEquipLockItemTypes;
    /// <summary>
    /// Index 0 holds the item ids of Pelorin1, index 1 those of Pelorin2. The settings given to an
    /// update use the same order.
    /// </summary>
    public IReadOnlyList<IReadOnlyList<string>> CareEquipLockItems { get; private set; } = [[], []];

    public async Task LoadEquipLockSettingAsync()
    {
        var reply = await networkHandler.TryCallAsync(
            to => new EquipLockSetting.EquipLockSettingClient(to).GetEquipLockOnItemInfoAsync(new Empty()));
        if (reply == null) return;

        areLocksLoaded = true;
        CareEquipLockItems = [reply.Pelorin1ItemIdList, reply.Pelorin2ItemIdList];
        foreach (var (name, locked) in reply.ItemTypeLockAllMap)
            if (WireNames.TryParse<AllLockType>(name, out var type)) SetLock(type, locked);
    }

    public async Task UpdateEquipLockSettingAsync(
        IReadOnlyDictionary<AllLockType, bool> itemTypeSettings, IReadOnlyList<IReadOnlyDictionary<string, bool>> itemIdSettings)
    {
        // Also what is open, for the lock before it may still be on its way. The server keeps what isn't mentioned.
        var request = new EquipLockStatusUpdateRequest
        {
            ItemTypeLockAllMap = { itemTypeSettings.ToDictionary(setting => setting.Key.WireName(), setting => setting.Value) },
            Pelorin1ItemIdLockMap = { itemIdSettings[0].ToDictionary() },
            Pelorin2ItemIdLockMap = { itemIdSettings[1].ToDictionary() },
        };
        // The request names the wanted state of each item and isn't a toggle, so sending it twice
        // ends in the same locks.
        var reply = await networkHandler.TryCallAsync(
            to => new EquipLockSetting.EquipLockSettingClient(to).UpdateEquipLockStatusAsync(request), repeatable: true);
        if (reply == null) return;

        // Both lists are built from the old value before it is replaced. With a and b locked, the
        // settings b false and c true give a and c.
        CareEquipLockItems = [LockedOf(0), LockedOf(1)];
        foreach (var (type, locked) in itemTypeSettings) SetLock(type, locked);

        string[] LockedOf(int avatar) =>
        [
            .. CareEquipLockItems[avatar].Except(itemIdSettings[avatar].Keys),
            .. itemIdSettings[avatar].Where(item => item.Value).Select(item => item.Key),
        ];
    }

    void ResetLocks()
    {
        areLocksLoaded = false;
        CareEquipLockItems = [[], []];
        // Overwriting the value of a present key is allowed while the keys are enumerated; adding
        // a key here would throw.
        foreach (var type in careEquipLockItemTypes.Keys) SetLock(type, locked: false);
    }

    void SetLock(AllLockType type, bool locked)
    {
        if (careEquipLockItemTypes.ContainsKey(type)) careEquipLockItemTypes[type] = locked;
    }
}
