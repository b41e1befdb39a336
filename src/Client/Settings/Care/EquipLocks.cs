namespace Varnel.Ostrel.Settings;

using Varnel.Ostrel.Master;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>The care locks while the player edits them: one for each kind of accessory, and one for each that is worn.</summary>
public sealed class EquipLocks
{
    readonly Dictionary<AllLockType, bool> kinds;
    readonly List<Worn> worn;
    readonly int avatars;

    public EquipLocks(
        IReadOnlyDictionary<AllLockType, bool> lockedKinds, IReadOnlyList<IReadOnlyList<string>> lockedItems,
        IReadOnlyList<Coordinate> outfits, IItemMasterHolder master)
    {
        kinds = lockedKinds.ToDictionary();
        avatars = outfits.Count;
        worn =
        [
            .. from outfit in outfits.Index()
               from item in outfit.Item.Wearing.ToFashionItemIdsWithoutHair().Distinct().Select(master.GetOrDefault).OfType<ClientItemMst>()
               from kind in ItemLockDefine.EquipLockTypeToItemTypeDict
               where kind.Value.Contains(item.Type)
               select new Worn(outfit.Index, kind.Key, item) { IsLocked = kinds[kind.Key] || lockedItems[outfit.Index].Contains(item.Id) },
        ];
    }

    public bool IsChanged { get; private set; }
    public Signal<Unit> Changed { get; } = new();
    public IReadOnlyDictionary<AllLockType, bool> ItemTypeLockSettings => kinds;

    /// <summary>The first avatar's come first.</summary>
    public IEnumerable<Worn> ItemsOf(AllLockType kind) => worn.Where(item => item.Kind == kind);

    /// <summary>For each avatar, whether each of its accessories is locked.</summary>
    public IReadOnlyList<IReadOnlyDictionary<string, bool>> ItemIdSettings() =>
    [
        .. Enumerable.Range(0, avatars)
            .Select(avatar => worn.Where(item => item.Avatar == avatar).ToDictionary(item => item.Master.Id, item => item.IsLocked)),
    ];

    /// <summary>Locking a kind locks all of its items; unlocking it leaves them as they are.</summary>
    public void SetKind(AllLockType kind, bool isLocked)
    {
        kinds[kind] = isLocked;
        foreach (var item in ItemsOf(kind)) item.IsLocked |= isLocked;
        NoteChange();
    }

    /// <summary>Unlocking an item also unlocks its kind as a whole.</summary>
    public void SetItem(Worn item, bool isLocked)
    {
        item.IsLocked = isLocked;
        kinds[item.Kind] &= isLocked;
        NoteChange();
    }

    void NoteChange()
    {
        IsChanged = true;
        Changed.Raise(Unit.Default);
    }

    public sealed record Worn(int Avatar, AllLockType Kind, ClientItemMst Master)
    {
        public bool IsLocked { get; internal set; }
    }
}
