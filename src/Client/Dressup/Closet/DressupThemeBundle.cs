/*
 * Fills one theme's cells and fits its shelves to their rows, with spare ones below the last
 * theme. SetDelegate must come before UpdateData, which calls isLast.
 */
namespace Varnel.Ostrel.Dressup;

using Varnel.Ostrel.Items;

/// <summary>One theme, with a shelf under each row of its items.</summary>
public sealed class DressupThemeBundle : ItemThemeBundle<DisplayItem, DressupClosetLayoutItem>
{
    /// <summary>Empty shelves fill the closet below the last theme.</summary>
    const int SpareShelves = 10;

    [FromTemplate] ShelfLines shelves = null!;

    Action<int, string>? onSelectItem;
    /// <summary>
    /// Asked at each update, because another index may be last once the count changes.
    /// </summary>
    Func<int, bool> isLast = null!;

    public void SetDelegate(Action<int, string>? onSelectItem, Func<int, bool> isLast)
    {
        this.onSelectItem = onSelectItem;
        this.isLast = isLast;
    }

    public override bool UpdateData(int index)
    {
        if (!base.UpdateData(index)) return false;

        // Rounds up: with 4 cells per row, 9 items give (9 + 3) / 4 = 3 rows.
        var rows = (CurrentElement!.Items.Length + CellsPerRow - 1) / CellsPerRow;
        shelves.Show(rows + (isLast(index) ? SpareShelves : 0));
        return true;
    }

    /// <summary>
    /// No lookup is needed, as Show hands the item over directly.
    /// </summary>
    protected override void OnCreateCell(DressupClosetLayoutItem cell) => cell.Initialize(getElement: null, onSelectItem);

    protected override void Show(DressupClosetLayoutItem cell, DisplayItem item) => cell.UpdateData(item);
}
