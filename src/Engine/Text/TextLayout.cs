namespace Engine;

/// <summary>A text broken into lines and ready to be painted. Its own space has the top left corner at 0, y going up.</summary>
public sealed partial class TextLayout
{
    static readonly TextComposer composer = new();
    static readonly TextCache cache = new(100_000);

    readonly TextCell[] cells;
    readonly TextSpan[] spans;
    readonly TextLine[] lines;
    readonly float scale;
    readonly float align;

    TextLayout(TextComposer from, float scale, in TextStyle style)
    {
        this.scale = scale;
        spans = from.Spans.ToArray();
        lines = from.Lines.ToArray();
        cells = from.Cells[..Math.Min(lines[^1].End + 1, from.Cells.Length)].ToArray();
        align = (int)style.Align / 2f;
        outline = style.Outline;
        outlineColor = style.OutlineColor;
        Size = from.Size * scale;
    }

    public Vector2 Size { get; }

    internal int Length => cells.Length;
    internal int Lines => lines.Length;

    /// <summary>
    /// The size a text needs when its lines are at most that wide. Only what is painted is kept: many texts are measured once.
    /// </summary>
    public static Vector2 Measure(string text, TextStyle style, float width = float.PositiveInfinity)
    {
        Vector2 room = new(width, float.PositiveInfinity);
        return Find(text, ref style, ref room) is { } known ? known.Size : Compose(text, style, room) * composer.Size;
    }

    /// <summary>The text as it stands in an area of that size. Colour and place in the area are left to whoever paints it.</summary>
    internal static TextLayout Of(string text, TextStyle style, Vector2 room)
    {
        if (Find(text, ref style, ref room) is { } known) return known;

        var layout = new TextLayout(composer, Compose(text, style, room), style);
        cache.Add(text, style, room, layout);
        return layout;
    }

    /// <summary>Texts that differ only in what doesn't matter here are one.</summary>
    static TextLayout? Find(string text, ref TextStyle style, ref Vector2 room)
    {
        bool bounded = style.Overflow != Overflow.Spill || style.LeastSize > 0;
        if (!bounded) room = new(style.Wrap ? room.X : float.PositiveInfinity, float.PositiveInfinity);
        style = style with { Color = default, Background = default, Align = (Align)((int)style.Align % 3) };
        return cache.Find(text, style, room);
    }

    /// <summary>Leaves the lines in the composer and returns the factor by which the text shrinks.</summary>
    static float Compose(string text, in TextStyle style, Vector2 room)
    {
        composer.Read(text, style);
        float scale = composer.Fit(room, style);
        composer.Break(style.Wrap ? room.X / scale : float.PositiveInfinity);
        if (style.Overflow != Overflow.Spill) composer.Trim(room / scale, style.Overflow == Overflow.Dots);
        return scale;
    }

    /// <summary>
    /// The text, or as much of its beginning as fits together with "…". Its width is measured unbroken, its height with broken lines.
    /// </summary>
    internal static string Cut(string text, in TextStyle style, float lineWidth, Vector2 room)
    {
        composer.Read(text, style);
        if (Fits(lineWidth, room)) return text;

        var ends = new List<int>();
        foreach (ref readonly var cell in composer.Cells)
            if ((cell.Rule & LineRule.Mark) == 0) ends.Add(cell.Source);

        int fits = 0, fails = ends.Count;
        while (fails - fits > 1)
        {
            int middle = (fits + fails) / 2;
            composer.Read(text.AsSpan(0, ends[middle]), style, cut: true);
            if (Fits(lineWidth, room)) fits = middle;
            else fails = middle;
        }
        return fits == 0 ? "" : string.Concat(text.AsSpan(0, ends[fits]), "…");
    }

    static bool Fits(float lineWidth, Vector2 room)
    {
        if (!float.IsPositiveInfinity(room.X))
        {
            composer.Break(float.PositiveInfinity);
            if (composer.Size.X > room.X) return false;
        }
        composer.Break(lineWidth);
        return composer.Size.Y <= room.Y;
    }

    /// <summary>Where its top left corner lies when it stands in an area.</summary>
    internal Vector2 CornerIn(in Rect area, Align align) =>
        new(area.Left + (area.Width - Size.X) * ((int)align % 3) / 2, area.Top - (area.Height - Size.Y) * ((int)align / 3) / 2);

    /// <summary>Clears the cached layouts, since the same texts now look different.</summary>
    internal static void Forget() => cache.Clear();

    /// <summary>Where the caret stands before a character: a rectangle without width.</summary>
    /// <param name="after">Right after the character before it, which may end a line.</param>
    internal Rect Caret(int index, bool after = false)
    {
        int line = lines.Length - 1;
        while (line > 0 && cells[lines[line].Start].Source > (after ? index - 1 : index)) line--;

        float x = Left(lines[line]);
        for (int i = lines[line].Start; i < lines[line].End && cells[i].Source < index; i++) x += cells[i].Width;
        return new(x * scale, -lines[line].Bottom * scale, 0, lines[line].Height * scale);
    }

    /// <summary>The character before which the caret stands after a press there.</summary>
    internal int IndexAt(Vector2 point)
    {
        point /= scale;
        int line = 0;
        while (line < lines.Length - 1 && -point.Y > lines[line].Bottom) line++;

        float x = Left(lines[line]);
        int i = lines[line].Start;
        for (; i < lines[line].End && x + cells[i].Width / 2 < point.X; i++) x += cells[i].Width;
        return cells[i].Source;
    }

    float Left(in TextLine line) => (Size.X / scale - line.Width) * align;
}
