namespace Varnel.Ostrel.Items;

/// <summary>What a list is sorted by: one of these. Popups take several, to offer or to disable.</summary>
[Flags]
public enum ItemSortType
{
    None = 0,

    /// <summary>When the player last got the item.</summary>
    Get = 1,
    Release = 2,
    Rarity = 4,
    Stock = 8,
    ItemType = 16,

    /// <summary>Like <see cref="Get"/>, but not grouped by type.</summary>
    Recommend = 32,
    Favorite = 64,
    Default = Get | Release | Rarity | Stock | Favorite,
}
