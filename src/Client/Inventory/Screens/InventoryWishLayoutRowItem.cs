/*
 * Shows either section of the wish tab, told apart by IsDesireRow. HeightOf measures a section, on
 * the template for the list and again in UpdateData for the row, so a change to what is shown has
 * to be made there too. Rows are reused, which is why UpdateData sets each part for both kinds of
 * section.
 */
namespace Varnel.Ostrel.Inventory;

/// <summary>One section of the wish tab. That of the desired items lies on a panel, with a title, a count and a button for more.</summary>
public sealed class InventoryWishLayoutRowItem : Component, IListItem
{
    [FromTemplate] Node desireBackground = null!;
    [FromTemplate] Box desireTitle = null!;
    [FromTemplate] Label desireItemCount = null!;
    [FromTemplate] InventoryCellGrid grid = null!;
    [FromTemplate] Q7Button addItemButton = null!;
    [FromTemplate] Label noItem = null!;

    readonly SerialDisposable countBinding = new();
    Func<int, WishCellRowData> getRowData = null!;
    InventoryModel model = null!;
    InventoryCellActions actions = null!;

    public void Initialize(Func<int, WishCellRowData> getRowData, InventoryModel model, InventoryCellActions actions)
    {
        this.getRowData = getRowData;
        this.model = model;
        this.actions = actions;
        desireItemCount.Node.Active = model.IsMyInventory;
        countBinding.AddTo(this);
        addItemButton.Clicked.Subscribe(_ => actions.AddDesire?.Invoke()).AddTo(this);
    }

    public float HeightOf(WishCellRowData row)
    {
        var cells = grid.HeightOf(row.CellItemDataList.Count);
        // The button that adds items is counted as a cell, so 4 items and the button in 4 columns
        // get two rows. An empty desire section still keeps room for its message.
        return row.IsDesireRow ? desireTitle.Rect.Height + Math.Max(cells, noItem.Box.Rect.Height) : cells;
    }

    public bool UpdateData(int index)
    {
        var row = getRowData(index);
        var cells = row.CellItemDataList;
        desireBackground.Active = row.IsDesireRow;
        desireTitle.Active = row.IsDesireRow;
        // Replacing the binding ends the previous one, so a reused row doesn't go on showing
        // another section's count. Plain wishes have no count and leave it null.
        countBinding.Disposable = row.ListCountProperty?.Select(count => $"{count}/{row.MaxCount}").SubscribeToText(desireItemCount);

        // The button is recognised only as the last element.
        addItemButton.Node.Parent!.Active = cells is [.., { IsAddItemBtn: true }];
        grid.Node.Active = cells.Count > 0;
        // The button gets no item cell. As it stands last, the indices below this count all lead
        // to real items.
        grid.Fill(cells.Count(cell => !cell.IsAddItemBtn), at => cells[at].CellItemData!, actions);

        noItem.Node.Active = row.IsDesireRow && cells.Count == 0;
        // Tells a player with no desired items at all from one whose items are merely not in the
        // current list.
        noItem.Text = model.DesireItemCount == 0 ? "特に欲しいものが登録されていません" : "対象のアイテムはありません";
        Box.Grow = Box.Grow with { Y = HeightOf(row) };
        // Runs after the new height is set, so the parts are placed by it at once.
        Layout.Now(Box);
        return true;
    }
}
