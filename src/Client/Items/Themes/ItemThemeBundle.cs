namespace Varnel.Ostrel.Items;

using Corvel.UI;

/// <summary>A theme in a list: its name, a mark when the player has all of it, and a grid with a cell for each item.</summary>
public abstract class ItemThemeBundle<T, TCell> : Component, IListItem where T : IDisplayItem where TCell : Component, IThemeLayoutItem
{
    [FromTemplate] TCell cellTemplate = null!;
    [FromTemplate] Label themeNameText = null!;

    /// <summary>Its upper inset leaves room for the name.</summary>
    [FromTemplate] Grid layoutGroup = null!;
    [FromTemplate] Node completeObject = null!;

    readonly List<TCell> cells = [];
    Func<int, ThemeGroup<T>?> getElement = static _ => null;
    Func<string, bool> getIsComplete = static _ => false;

    /// <summary>Those of items beyond the present theme are hidden.</summary>
    protected IReadOnlyList<TCell> Cells => cells;
    protected ThemeGroup<T>? CurrentElement { get; private set; }
    protected int CellsPerRow => Math.Max(1, (int)(Room / Pitch));

    /// <summary>For cells, each with its spacing.</summary>
    float Room => Box.Rect.Width - layoutGroup.Insets.Left - layoutGroup.Insets.Right + layoutGroup.Spacing.X;
    float Pitch => layoutGroup.Cell.X + layoutGroup.Spacing.X;

    public void Initialize(Func<int, ThemeGroup<T>?> getElement, Func<string, bool> getIsComplete)
    {
        this.getElement = getElement;
        this.getIsComplete = getIsComplete;
    }

    public virtual bool UpdateData(int index)
    {
        CurrentElement = getElement(index);
        if (CurrentElement is not var (theme, items)) return false;

        themeNameText.Text = theme.Name;
        completeObject.Active = getIsComplete(theme.StoreList[0].Id);
        while (cells.Count < items.Length)
        {
            var cell = cellTemplate.Clone(layoutGroup.Node);
            OnCreateCell(cell);
            cells.Add(cell);
        }
        for (var at = 0; at < cells.Count; at++)
        {
            cells[at].Node.Active = at < items.Length;
            if (at < items.Length) Show(cells[at], items[at]);
        }
        Box.Grow = Box.Grow with { Y = GetTotalHeight(items.Length) };
        return true;
    }

    public void UpdateSelect()
    {
        foreach (var cell in cells) cell.UpdateSelect();
    }

    /// <summary>Puts whole cells into the middle.</summary>
    public void CalculateHorizontalPadding()
    {
        var insets = layoutGroup.Insets;
        var edge = MathF.Floor((Room - CellsPerRow * Pitch) / 2) - 1;
        layoutGroup.Insets = insets with { Left = insets.Left + edge, Right = insets.Right + edge };
    }

    public float GetTotalHeight(int itemCount)
    {
        var cellsPerRow = CellsPerRow;
        var rows = (itemCount + cellsPerRow - 1) / cellsPerRow;
        var cellsHeight = (layoutGroup.Cell.Y + layoutGroup.Spacing.Y) * rows - layoutGroup.Spacing.Y;
        return cellsHeight + layoutGroup.Insets.Top + layoutGroup.Insets.Bottom;
    }

    /// <summary>Prepares a new cell before it shows its first item.</summary>
    protected virtual void OnCreateCell(TCell cell) { }

    protected abstract void Show(TCell cell, T item);
}
