namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;

/// <summary>One cell of the layout editor's lists: an owned room item, or one offered for trying on.</summary>
public sealed record LayoutDisplayItem(
    string Id, ItemCategory Category, ItemType Type, ItemRarity Rarity, IReadOnlyList<ItemAttribute> Attributes) : IDisplayItem
{
    public int HaveCount { get; init; }

    /// <summary>Stands in the room that is being edited. The cell that shows the item keeps this up to date.</summary>
    public bool Equipped { get; set; }

    /// <summary>Kept up to date by the cell, too.</summary>
    public bool IsFavorite { get; set; }

    /// <summary>The cell may mark the item as placed.</summary>
    public bool EnableFrame { get; init; }

    public bool IsNew { get; init; }
    public bool IsSample { get; init; }
    public bool IsGet => HaveCount > 0;
    public bool IsPresentItem { get; init; }
}
