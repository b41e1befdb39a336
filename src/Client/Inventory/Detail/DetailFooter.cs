namespace Varnel.Ostrel.Inventory;

/// <summary>The buttons at the bottom of an item's detail. The back button is there unless the footer asks yes or no.</summary>
[Flags]
public enum DetailFooter
{
    None = 1 << 0,
    Apply = 1 << 1,
    ApplyDisable = 1 << 2,
    Recycle = 1 << 3,
    OK = 1 << 4,
    NG = 1 << 5,
    Select = OK | NG,

    /// <summary>Marks the item as worn.</summary>
    ItemUsing = 1 << 6,
    TryOn = 1 << 7,

    /// <summary>The apply button looks like the no button.</summary>
    ApplyNegative = 1 << 8,
    Cancel = 1 << 9,
    CancelDisable = 1 << 10,
    ContinuousSelect = 1 << 11,
    Deselect = 1 << 12,
}
