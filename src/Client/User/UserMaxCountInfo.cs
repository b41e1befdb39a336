/*
 * Holds the player's upper limits, starting from built-in values until a server message replaces
 * them. One table ties an item type to its starting value and to the message field that carries
 * its limit. The dictionary is built from that table and UpdateCount walks it again, so both work
 * on the same keys. Add raises a limit locally and marks the whole set dirty; UpdateCount clears
 * that mark.
 */
namespace Varnel.Ostrel;

using Varnel.Ostrel.Proto;

public sealed class UserMaxCountInfo : IUserMaxCount
{
    /// <summary>
    /// The named properties index the dictionary directly, so removing a row here makes its
    /// property throw KeyNotFoundException.
    /// </summary>
    static readonly (ItemType Type, int Start, Func<Proto.UserMaxCountInfo, int> Of)[] limits =
    [
        (ItemType.FunctionAccessoryMaxUp, 8, message => message.AccessoryItemMax),
        (ItemType.FunctionHairAccessoryMaxUp, 3, message => message.HairAccessoryItemMax),
        (ItemType.FunctionMakeMaxUp, 3, message => message.MakeupItemMax),
        (ItemType.FunctionFriendMaxUp, 200, message => message.FriendMax),
        (ItemType.FunctionPhotoMaxUp, 200, message => message.AlbumPhotoMax),
        (ItemType.FunctionWishListMaxUp, 100, message => message.WishListMax),
        (ItemType.FunctionCloakItemMaxUp, 100, message => message.CloakItemMax),
    ];

    readonly Dictionary<ItemType, Property<int>> counts = limits.ToDictionary(limit => limit.Type, limit => new Property<int>(limit.Start));

    public ReadOnlyReactiveProperty<int> AccLayering => counts[ItemType.FunctionAccessoryMaxUp];
    public ReadOnlyReactiveProperty<int> HairAccLayering => counts[ItemType.FunctionHairAccessoryMaxUp];
    public ReadOnlyReactiveProperty<int> MakeupLayering => counts[ItemType.FunctionMakeMaxUp];
    public ReadOnlyReactiveProperty<int> Friend => counts[ItemType.FunctionFriendMaxUp];
    public ReadOnlyReactiveProperty<int> AlbumPhoto => counts[ItemType.FunctionPhotoMaxUp];
    public ReadOnlyReactiveProperty<int> WishList => counts[ItemType.FunctionWishListMaxUp];
    public ReadOnlyReactiveProperty<int> CloakItem => counts[ItemType.FunctionCloakItemMaxUp];
    /// <summary>
    /// The table has no row for this type, so the lookup gives null where the indexer would throw.
    /// </summary>
    public ReadOnlyReactiveProperty<int>? FriendTag => Get(ItemType.FunctionFriendTagMaxUp);
    public int DesiredList { get; private set; } = 10;

    /// <summary>The server's limits may be others than these.</summary>
    public bool Dirty { get; private set; } = true;

    /// <summary>The limit that items of the type raise, if there is one.</summary>
    public ReadOnlyReactiveProperty<int>? Get(ItemType type) => counts.GetValueOrDefault(type);

    /// <summary>Raises the limit that items of the type raise, if there is one.</summary>
    public void Add(ItemType type, int amount)
    {
        if (amount < 1 || !counts.TryGetValue(type, out var count)) return;

        // Adding 50 to the untouched friend limit of 200 gives 250 at once, for observers too.
        count.Value += amount;
        Dirty = true;
    }

    public void UpdateCount(Proto.UserMaxCountInfo? message)
    {
        if (message == null) return;

        // A null message has already returned, so the limits then stay dirty.
        Dirty = false;
        DesiredList = message.DesiredListMax;
        // Server values replace the local ones, so what Add put on top isn't counted twice.
        foreach (var (type, _, of) in limits) counts[type].Value = of(message);
    }
}
