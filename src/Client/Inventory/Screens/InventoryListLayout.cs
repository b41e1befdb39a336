/*
 * Binds each cell to the model's GetCellData by index; the count comes separately through
 * UpdateList or UpdateListElement.
 */
namespace Varnel.Ostrel.Inventory;

/// <summary>The plain grid of items.</summary>
public sealed class InventoryListLayout : AbstractInventoryLayout
{
    [FromTemplate] InventoryListItem listItemTemplate = null!;

    public void Setup(InventoryModel model, InventoryCellActions actions) =>
        Initialize(0, listItemTemplate, cell => cell.Initialize(model.GetCellData, actions));
}
