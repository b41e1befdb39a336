/*
 * Lays out a run of cells for rows that are themselves reused with other data. Fill adds clones
 * until there are enough, refreshes the needed ones and hides the rest; HeightOf tells the height
 * for a count without making any cells.
 */
namespace Varnel.Ostrel.Inventory;

/// <summary>All cells of one theme or one section of wishes. Cells are made when needed, and kept.</summary>
public sealed class InventoryCellGrid : Component
{
    [FromTemplate] InventoryListItem cellTemplate = null!;

    readonly List<InventoryListItem> cells = [];
    Func<int, CellItemData> getCellData = null!;

    public float HeightOf(int count)
    {
        var grid = Node.Get<Grid>()!;
        // Division rounded up: 9 cells in 4 columns give (9 + 3) / 4 = 3 rows.
        var rows = (count + grid.Columns - 1) / grid.Columns;
        // There is one gap fewer than rows, so one spacing is taken off again. No rows means no
        // height, not even the insets.
        return rows == 0 ? 0 : rows * (grid.Cell.Y + grid.Spacing.Y) - grid.Spacing.Y + grid.Insets.Top + grid.Insets.Bottom;
    }

    public void Fill(int count, Func<int, CellItemData> getCellData, InventoryCellActions actions)
    {
        this.getCellData = getCellData;
        while (cells.Count < count)
        {
            var cell = cellTemplate.Clone(Node);
            // Reads the field at each call, so that cells made by an earlier Fill use the latest
            // source.
            cell.Initialize(index => this.getCellData(index), actions);
            cell.Node.Index = cells.Count;
            cells.Add(cell);
        }
        for (var index = 0; index < cells.Count; index++) cells[index].Node.Active = index < count && cells[index].UpdateData(index);
    }
}
