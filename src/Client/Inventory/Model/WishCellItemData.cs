namespace Varnel.Ostrel.Inventory;

/// <summary>A cell of the wish tab: an item, or without one the button that adds desired items.</summary>
public sealed record WishCellItemData(CellItemData? CellItemData, bool IsDesireCell)
{
    public bool IsAddItemBtn => CellItemData == null;
}
