/*
 * Has the base class make cells from one template, and hands each its list type and actions before
 * the list is updated.
 */
namespace Varnel.Ostrel.Catalog;

using Varnel.Ostrel.Inventory;

/// <summary>A grid of any number of items.</summary>
public sealed class CatalogListLayout : AbstractInventoryLayout
{
    [FromTemplate] CatalogListItem listItemTemplate = null!;

    public void Setup(int count, CatalogListType listType, CatalogCellActions actions)
    {
        Initialize(count, listItemTemplate, cell => cell.Initilize(listType, actions));
        UpdateList(count);
    }
}
