/*
 * Binds one cell to an index of one catalog list. Initilize must come first, as it gives the list
 * type and actions that UpdateData and both callbacks rely on. UpdateData may then be called
 * repeatedly, and each call fetches the cell's data anew.
 */
namespace Varnel.Ostrel.Catalog;

using Varnel.Ostrel.Inventory;

/// <summary>An item with its wish button, and a mark if the player owns it. Its node is named after the item.</summary>
public sealed class CatalogListItem : Component, IListItem
{
    [FromTemplate] CommonItem commonItem = null!;
    [FromTemplate] Size size = Size.X160;

    CatalogCellActions? actions;
    CatalogListType listType;
    int currentIndex;

    public void Initilize(CatalogListType listType, CatalogCellActions actions)
    {
        this.listType = listType;
        this.actions = actions;
        // Reads currentIndex at the tap, so it needs setting only once though the cell may later
        // show another index.
        commonItem.SetFunctions(onWish: _ => actions.ToggleWish(listType, currentIndex));
    }

    public bool UpdateData(int index)
    {
        // Without data the former index and look stay, and the caller learns it from the result.
        if (actions?.GetCellData(listType, index) is not { } cell) return false;

        currentIndex = index;
        Name = cell.Master.Id;
        commonItem.Setup(cell.Master, OnSelect, size);
        commonItem.SetOptions(ItemShow.Background, ItemShow.WishButton, cell.IsOwnItem ? ItemShow.HavingIcon : ItemShow.None);
        commonItem.SetProperties(cell.Wished);
        return true;
    }

    void OnSelect(string itemId) => actions?.Select(listType, currentIndex);
}
