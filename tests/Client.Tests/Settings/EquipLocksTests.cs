/*
 * Checks the locks that players set on worn items, by kind and by single item for each of two
 * avatars. The first two tests change an EquipLocks in memory and read its settings back through
 * Hats. The other two send changes through the joined user's care data and load them again, to see
 * that the local state and the stored one agree.
 */
namespace Client.Tests.Settings;

using Client.Tests.Items;
using Client.Tests.Net;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Settings;

public sealed class EquipLocksTests
{
    const AllLockType Kind = AllLockType.AccessoryMain;

    /// <summary>Both avatars wear the hat, the second has it locked.</summary>
    static EquipLocks Locks(bool isKindLocked)
    {
        var master = new ItemMasterRepository();
        master.UpdateMaster(ItemTable.All, currentTime: 0);
        var wearing = new Wearing { Tops = new() { Id = ItemTable.Shirt }, Bottoms = new(), Onepiece = new(), Shoes = new() };
        // The hat is worn twice and "unknown" isn't in the item master, yet an avatar is expected
        // to have one setting. Hats relies on that through Single, which throws on none or
        // several.
        wearing.Accessories.AddRange(((string[])[ItemTable.Hat, "unknown", ItemTable.Hat]).Select(id => new WearingItem { Id = id }));
        var outfit = new Coordinate { Wearing = wearing };
        return new(new Dictionary<AllLockType, bool> { [Kind] = isKindLocked }, [[], [ItemTable.Hat]], [outfit, outfit], master);
    }

    /// <summary>
    /// Gives one value per avatar, the first avatar's before the second's.
    /// </summary>
    static IEnumerable<bool> Hats(EquipLocks locks) => locks.ItemIdSettings().Select(avatar => avatar.Single().Value);

    [Fact]
    public void Locking_a_kind_locks_its_items_and_unlocking_it_leaves_them()
    {
        var locks = Locks(isKindLocked: false);
        Assert.Equal([false, true], Hats(locks));
        Assert.False(locks.IsChanged);

        locks.SetKind(Kind, isLocked: true);
        // Unlocking the kind must not undo what locking it did: the first hat began unlocked and
        // stays locked, so the result differs from the start and counts as a change.
        locks.SetKind(Kind, isLocked: false);

        Assert.Equal([true, true], Hats(locks));
        Assert.True(locks.IsChanged);
    }

    [Fact]
    public void Unlocking_one_item_unlocks_the_kind_but_no_other_item()
    {
        var locks = Locks(isKindLocked: true);

        // The first avatar's list is empty, so its hat is locked through its kind alone. It must
        // stay locked when unlocking the second avatar's hat opens that kind.
        locks.SetItem(locks.ItemsOf(Kind).Last(), isLocked: false);

        Assert.False(locks.ItemTypeLockSettings[Kind]);
        Assert.Equal([true, false], Hats(locks));
    }

    [Fact]
    public void An_accessory_stays_locked_while_the_locks_of_others_are_changed()
    {
        using var online = new Online();
        online.Join();
        var care = online.User.Care;

        // Each update names a single item, first the hat and then the scarf. An item that isn't
        // named has to keep its lock.
        foreach (var worn in (string[])["hat", "scarf"])
        {
            var locks = new Dictionary<string, bool> { [worn] = true };
            online.Await(care.UpdateEquipLockSettingAsync(care.CareEquipLockItemTypes, [locks, new Dictionary<string, bool>()]));
            online.Phone.Run(1);
        }

        Assert.Equal(["hat", "scarf"], care.CareEquipLockItems[0]);
        // Loading again replaces what the client remembers, so this second check covers what was
        // really stored.
        online.Await(online.User.CareEntity.LoadEquipLockSettingAsync());
        Assert.Equal(["hat", "scarf"], care.CareEquipLockItems[0]);
    }

    [Fact]
    public void An_accessory_that_is_locked_and_opened_at_once_is_open()
    {
        using var online = new Online();
        online.Join();
        var care = online.User.CareEntity;

        // Both updates start before either is awaited. The later one, which unlocks, must win
        // whatever the first is still doing.
        online.Await(Task.WhenAll(new[] { true, false }.Select(isLocked => care.UpdateEquipLockSettingAsync(
            care.CareEquipLockItemTypes, [new Dictionary<string, bool> { ["hat"] = isLocked }, new Dictionary<string, bool>()]))));
        online.Await(care.LoadEquipLockSettingAsync());

        Assert.Empty(care.CareEquipLockItems[0]);
    }
}
