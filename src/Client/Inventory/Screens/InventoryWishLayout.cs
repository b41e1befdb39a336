namespace Varnel.Ostrel.Inventory;

/// <summary>The wish tab: the desired items, then the plain wishes.</summary>
public sealed class InventoryWishLayout : AbstractInventoryLayout
{
    [FromTemplate] InventoryWishLayoutRowItem rowTemplate = null!;

    public void Setup(Func<int, WishCellRowData> getRowData, InventoryModel model, InventoryCellActions actions)
    {
        LayoutGroup.LengthOf = index => rowTemplate.HeightOf(getRowData(index));
        Initialize(0, rowTemplate, row => row.Initialize(getRowData, model, actions));
    }
}
