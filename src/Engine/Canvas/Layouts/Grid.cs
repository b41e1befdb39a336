/*
 * Derives each child's cell from its index, the column count and the cell size; the children's own
 * sizes play no part.
 */
namespace Engine;

/// <summary>Places children in cells of one size, row by row.</summary>
public sealed class Grid : Arranger
{
    Vector2 cell = new(100), spacing;
    int columns;

    [FromTemplate] public Vector2 Cell { get => cell; set => Set(ref cell, value); }
    [FromTemplate] public Vector2 Spacing { get => spacing; set => Set(ref spacing, value); }

    /// <summary>Cells in a row; 0 takes as many as fit.</summary>
    [FromTemplate] public int Columns { get => columns; set => Set(ref columns, value); }

    /// <summary>
    /// A row has one gap fewer than cells, so one spacing is added before dividing: width 320 with
    /// cells of 100 and gaps of 10 gives 330 / 110 = 3. The 0.01 keeps rounding from losing a cell
    /// that just fits.
    /// </summary>
    int Across => columns > 0 ? columns
        : Math.Max(1, (int)((Box.Rect.Width - Edges(0) + spacing.X + 0.01f) / Math.Max(1, cell.X + spacing.X)));

    private protected override float Wanted(int axis)
    {
        var count = Arranged().Count;
        // Rows are rounded up: 7 children in 3 columns take (7 + 2) / 3 = 3.
        var cells = axis == 1 ? (count + Across - 1) / Across : columns > 0 ? Math.Min(columns, count) : Math.Min(Across, count);
        return Edges(axis) + Math.Max(0, cells * (cell[axis] + spacing[axis]) - spacing[axis]);
    }

    internal override void Place(int axis)
    {
        var boxes = Arranged();
        var across = Across;
        var start = (axis == 0 ? Insets.Left : Insets.Top) + (Box.Rect.Size[axis] - Wanted(axis)) * Lead(axis);
        for (var i = 0; i < boxes.Count; i++)
            Put(boxes[i], axis, start + (axis == 0 ? i % across : i / across) * (cell[axis] + spacing[axis]), cell[axis]);
    }
}
