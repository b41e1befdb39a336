/*
 * Builds a cell for each item of one avatar and makes its box as tall as the rows need. After
 * Setup, UpdateSelect refreshes the marks in those same cells, and UpdateThumbnail changes only
 * the portrait.
 */
namespace Varnel.Ostrel.Dressup;

/// <summary>One avatar's name and portrait, and its items. One that is taken off keeps its cell, so that it can go on again.</summary>
public sealed class DressupWearingBundle : Component
{
    [FromTemplate] Label nameText = null!;
    [FromTemplate] Q7RawImage portrait = null!;
    [FromTemplate] Grid grid = null!;
    [FromTemplate] ShelfLines shelves = null!;
    [FromTemplate] DressupClosetLayoutItem cellTemplate = null!;

    readonly List<DressupClosetLayoutItem> currentItems = [];

    public void Setup(string name, string url, IReadOnlyList<DisplayItem> items, Action<int, string> onSelectItem)
    {
        nameText.Text = name;
        UpdateThumbnail(url);
        // Cells are only added here, so Setup expects a bundle that has none yet.
        foreach (var item in items)
        {
            var cell = cellTemplate.Clone(grid.Node);
            cell.Initialize(getElement: null, onSelectItem);
            cell.UpdateData(item);
            currentItems.Add(cell);
        }

        // An avatar without items still gets one shelf; with 4 columns, 5 items give (5 + 3) / 4 =
        // 2 rows.
        var rows = Math.Max(1, (items.Count + grid.Columns - 1) / grid.Columns);
        shelves.Show(rows);
        Box.Grow = Box.Grow with { Y = grid.Insets.Top + rows * shelves.Pitch };
    }

    public void UpdateThumbnail(string url) => portrait.SetTextureAsync(url, setNativeSize: false);

    public void UpdateSelect()
    {
        foreach (var cell in currentItems) cell.UpdateSelect();
    }
}
