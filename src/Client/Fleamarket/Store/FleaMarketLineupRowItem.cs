/*
 * Draws whichever shelf it is given by index, asking getRowData anew each time. Initialize has to
 * run before UpdateData, which calls the stored functions unchecked.
 */
namespace Varnel.Ostrel.Fleamarket;

using Varnel.Ostrel.Proto.EventFleaMarket;

/// <summary>One shelf with its goods.</summary>
public sealed class FleaMarketLineupRowItem : Component, IListItem
{
    [FromTemplate] FleaMarketLineupItemCell[] cells = [];
    [FromTemplate] Q7RawImage shelf = null!;

    Func<int, FleaMarketItemRowData> getRowData = null!;
    Action<FleaMarketItemInfo> onSelectItem = null!;

    public void Initialize(Func<int, FleaMarketItemRowData> getRowData, Action<FleaMarketItemInfo> onSelectItem)
    {
        this.getRowData = getRowData;
        this.onSelectItem = onSelectItem;
    }

    public bool UpdateData(int index)
    {
        var row = getRowData(index);
        shelf.SetTextureAsync(row.ShelfImageUrl, setNativeSize: true);
        foreach (var (place, cell) in cells.Index())
        {
            // A shelf may be part filled: with 3 entries, places 0 to 2 show, and later cells are
            // switched off and skipped, as Entries has nothing at their index.
            cell.Node.Active = place < row.Entries.Count;
            if (cell.Node.Active) cell.Setup(row.Entries[place], row, onSelectItem);
        }
        return true;
    }
}
