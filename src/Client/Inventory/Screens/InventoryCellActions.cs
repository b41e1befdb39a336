namespace Varnel.Ostrel.Inventory;

/// <summary>What the taps on the cells of the inventory's lists lead to.</summary>
public sealed record InventoryCellActions
{
    public required Action<CellItemData> Select { get; init; }

    /// <summary>The check mark of a continuous selection.</summary>
    public required Action<CellItemData> ToggleSelect { get; init; }

    /// <summary>An item is picked for recycling, or dropped again.</summary>
    public Action<string, bool>? Check { get; init; }
    public Action<string>? ToggleWish { get; init; }
    public Action<string>? ToggleLock { get; init; }
    public Action? AddDesire { get; init; }
}
