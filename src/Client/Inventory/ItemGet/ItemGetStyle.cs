namespace Varnel.Ostrel.Inventory;

/// <summary>How one received item is presented.</summary>
[Flags]
public enum ItemGetStyle
{
    None = 0,

    /// <summary>The count stands beside the name from the start, instead of having a part of its own.</summary>
    ShowCount = 1,

    /// <summary>The stars of a lottery's best prizes.</summary>
    Star = 2,
    Letter = 4,

    /// <summary>A lottery's prize, whose rank says nothing of the item's rarity.</summary>
    Prize = 8,
    Gift = ShowCount | Letter,
}
