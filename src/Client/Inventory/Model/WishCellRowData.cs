namespace Varnel.Ostrel.Inventory;

/// <summary>A section of the wish tab: the desired items with their count and limit, or the plain wishes.</summary>
public sealed record WishCellRowData(
    IReadOnlyList<WishCellItemData> CellItemDataList,
    bool IsDesireRow = false,
    ReadOnlyReactiveProperty<int>? ListCountProperty = null,
    int MaxCount = 0);
