namespace Engine;

/// <summary>Square tiles over the area that is being painted, each with the frontmost quad that covers it.</summary>
sealed class TileGrid
{
    /// <summary>A row's tiles are the bits of one number.</summary>
    const int MostColumns = 63;
    const float LeastSide = 20;

    /// <summary>Quads are known by their first vertex; 0 stands also for none.</summary>
    int[] fronts = [];
    ulong[] marked = [];
    Rect area;
    float side;
    int columns, rows;

    public void Begin(Rect over)
    {
        area = over;
        side = Math.Max(LeastSide, area.Width / MostColumns);
        columns = (int)MathF.Ceiling(area.Width / side);
        rows = (int)MathF.Ceiling(area.Height / side);
        if (fronts.Length < columns * rows) fronts = new int[columns * rows];
        if (marked.Length < rows) marked = new ulong[rows];
        Array.Clear(fronts, 0, columns * rows);
    }

    public bool Hides(int column, int row, int quad) => fronts[row * columns + column] > quad;

    public void Cover(int column, int row, int quad) => fronts[row * columns + column] = quad;

    public Rect AreaOf(int column, int row) => Rect.Between(Corner(column, row), Corner(column + 1, row + 1));

    /// <summary>The tiles that a rectangle touches: from the first to before the end.</summary>
    public (int Left, int Bottom, int Right, int Top) TilesOf(in Rect part)
    {
        Vector2 min = (part.Min - area.Min) / side, max = (part.Max - area.Min) / side;
        return ((int)Math.Clamp(min.X, 0, columns), (int)Math.Clamp(min.Y, 0, rows),
            (int)Math.Clamp(MathF.Ceiling(max.X), 0, columns), (int)Math.Clamp(MathF.Ceiling(max.Y), 0, rows));
    }

    public void Mark(int column, int row) => marked[row] |= 1ul << column;

    /// <summary>Takes the next rectangle of marked tiles; a few large ones paint faster than many thin ones.</summary>
    public bool TakeMarked(out Vector2 min, out Vector2 max)
    {
        var first = marked.AsSpan(0, rows).IndexOfAnyExcept(0ul);
        min = max = default;
        if (first < 0) return false;

        int left = BitOperations.TrailingZeroCount(marked[first]), length = BitOperations.TrailingZeroCount(~(marked[first] >> left));
        var run = ulong.MaxValue >> (64 - length) << left;
        var end = first;
        for (; end < rows && (marked[end] & run) == run; end++) marked[end] &= ~run;
        min = Corner(left, first);
        max = Corner(left + length, end);
        return true;
    }

    Vector2 Corner(int column, int row) => Vector2.Min(area.Min + new Vector2(column, row) * side, area.Max);
}
