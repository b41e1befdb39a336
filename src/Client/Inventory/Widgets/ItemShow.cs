namespace Varnel.Ostrel.Inventory;

/// <summary>The optional parts of a <see cref="CommonItem"/>.</summary>
[Flags]
public enum ItemShow
{
    None = 0,
    WishButton = 1 << 0,
    ItemLockButton = 1 << 1,
    DeleteButton = 1 << 2,
    HavingCount = 1 << 3,
    HavingIcon = 1 << 4,
    DoubleIcon = 1 << 5,
    ItemLockIcon = 1 << 6,
    Background = 1 << 7,
    Badge = 1 << 8,
    Get = 1 << 9,

    /// <summary>The first item of a pair is owned.</summary>
    GetA = 1 << 10,
    GetB = 1 << 11,

    /// <summary>Selected, or worn by the first avatar.</summary>
    SelectA = 1 << 12,
    SelectB = 1 << 13,
    SelectVip = 1 << 14,
    CannotPresent = 1 << 15,

    /// <summary>The count stands inside the icon, not below it.</summary>
    InnerLabel = 1 << 16,
    GrayOut = 1 << 17,
    HideRarity = 1 << 18,
    SelectExchangeWish = 1 << 19,
    SelectExchangeGive = 1 << 20,
    SelectCheckButton = 1 << 21,
}
