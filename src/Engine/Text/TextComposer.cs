namespace Engine;

using System.Runtime.InteropServices;
using System.Text;

/// <summary>Reads a text into cells and breaks them into lines. Its lists serve one text after another.</summary>
sealed class TextComposer
{
    /// <summary>How far the baseline lies below the middle of a line, for a text of size 1.</summary>
    public const float BaselineShare = 0.378f;

    const float LineShare = 1.5f, Tolerance = 0.05f, Half = 0.5f;
    const int FewLetters = 3, ManyLines = 4;

    readonly List<TextCell> cells = [];
    readonly List<char> letters = [];
    readonly List<TextSpan> spans = [];
    readonly List<TextLine> lines = [];
    readonly Markup markup = new();
    float spacing;
    bool phrases;

    public ReadOnlySpan<TextSpan> Spans => CollectionsMarshal.AsSpan(spans);
    public ReadOnlySpan<TextLine> Lines => CollectionsMarshal.AsSpan(lines);

    /// <summary>One for each character, and a break at the end.</summary>
    public ReadOnlySpan<TextCell> Cells => CollectionsMarshal.AsSpan(cells);

    public Vector2 Size
    {
        get
        {
            float width = 0;
            foreach (ref readonly var line in Lines) width = Math.Max(width, line.Width);
            return new(width, lines[^1].Bottom);
        }
    }

    /// <summary>Takes in a text, with "…" behind it when it was cut.</summary>
    public void Read(ReadOnlySpan<char> text, in TextStyle style, bool cut = false)
    {
        cells.Clear();
        letters.Clear();
        spans.Clear();
        markup.Clear();
        spacing = style.LineSpacing / 100 * style.Size;
        phrases = style.Phrases;

        var span = new TextSpan(style.Size, style.Bold);
        spans.Add(span);
        for (int i = 0; i < text.Length;)
        {
            var rest = text[i..];
            if (style.Markup && rest[0] == '<' && markup.Read(rest, ref span) is > 0 and var tag)
            {
                i += tag;
                if (spans[^1] != span) spans.Add(span);
            }
            else if (style.Icons && TextIcons.Find(rest, out int length) is >= 0 and var icon)
            {
                cells.Add(new(i, spans.Count - 1, (ushort)icon, TextCell.Icon, LineRule.None, span.Size));
                letters.Add(default);
                i += length;
            }
            else
            {
                Rune.DecodeFromUtf16(rest, out var rune, out int units);
                Add(rune, i);
                i += units;
            }
        }
        if (cut) Add(new Rune('…'), text.Length);
        Add(new Rune('\n'), text.Length);
    }

    void Add(Rune rune, int source)
    {
        cells.Add(Cell(rune, source, spans.Count - 1));
        letters.Add(rune.IsBmp ? (char)rune.Value : default);
    }

    TextCell Cell(Rune rune, int source, int at)
    {
        var span = spans[at];
        var glyph = (span.Bold ? Fonts.Bold : Fonts.Regular).Find(rune);
        return new(source, at, glyph.Id, glyph.Face, glyph.Rule, glyph.Width * span.Size);
    }

    /// <summary>Breaks the text into lines no wider than given, where a break is allowed if there is such a place.</summary>
    public void Break(float width)
    {
        lines.Clear();
        for (int start = 0; start < cells.Count;) start = BreakLine(start, width + Tolerance);
    }

    /// <summary>Adds the line that starts there; the result is the start of the next.</summary>
    int BreakLine(int start, float width)
    {
        var (end, reached) = Fill(start, width);
        if (cells[end].Rule == LineRule.Break)
        {
            AddLine(start, end, reached);
            return end + 1;
        }
        if (PhraseBefore(start, end, width) is { } phrase) (end, reached) = (phrase, SeenWidth(start, phrase));
        AddLine(start, end, reached);
        return end;
    }

    /// <summary>Where a line ends that takes in as much as it can, and its width without the spaces that hang out.</summary>
    (int End, float Width) Fill(int start, float width)
    {
        var all = Cells;
        float reached = 0, seen = 0, seenAtBreak = 0;
        int lastBreak = -1, i = start;
        for (; all[i].Rule != LineRule.Break; i++)
        {
            if (i > start && LineRules.MayBreak(all[i - 1].Rule, all[i].Rule))
            {
                lastBreak = i;
                seenAtBreak = seen;
            }

            reached += all[i].Width;
            if ((all[i].Rule & LineRule.Space) != 0) continue;

            if (reached > width && i > start) return lastBreak < 0 ? (i, seen) : (lastBreak, seenAtBreak);
            seen = reached;
        }
        return (i, reached > width ? seen : reached);
    }

    /// <summary>
    /// Where the phrase begins that a break would split, if all of it can move down; otherwise where a word begins. A paragraph's last line
    /// also gets the phrase before when only a few letters would stand in it.
    /// </summary>
    int? PhraseBefore(int start, int at, float width)
    {
        int end = at;
        while (cells[end].Rule != LineRule.Break && end - at < FewLetters) end++;
        bool isLonely = cells[end].Rule == LineRule.Break;
        if (!isLonely && !phrases) return null;

        var (best, weight) = BestBefore(start, isLonely ? at - 1 : at);
        if (weight < (phrases ? Phrases.Word : Phrases.Phrase)) return null;
        if (MayMoveDown(best, at, width)) return best;
        if (!phrases) return null;

        int word = at;
        while (word > best && (!MayBreak(word) || Phrases.Weigh(Letters, word) < Phrases.Word)) word--;
        return LinesFrom(word, width) <= LinesFrom(at, width) ? word : best;
    }

    /// <summary>The last phrase that begins in a line; where none does in its last two fifths, the likeliest place there.</summary>
    (int At, int Weight) BestBefore(int start, int end)
    {
        int full = start + (end - start) * 3 / 5, best = end, most = int.MinValue;
        for (int i = end; i > start && most < (i > full ? Phrases.Phrase : Phrases.Word); i--)
        {
            int weight = MayBreak(i) ? Phrases.Weigh(Letters, i) : int.MinValue;
            if (weight > most) (best, most) = (i, weight);
        }
        return (best, most);
    }

    ReadOnlySpan<char> Letters => CollectionsMarshal.AsSpan(letters);

    bool MayBreak(int at) => LineRules.MayBreak(cells[at - 1].Rule, cells[at].Rule);

    /// <summary>A short text may have room for its lines only. Where a long one stands, there is room for a further line.</summary>
    bool MayMoveDown(int phrase, int at, float width)
    {
        int rest = LinesFrom(at, width);
        return lines.Count + 1 + rest >= ManyLines || LinesFrom(phrase, width) <= rest;
    }

    /// <summary>How many full lines the rest of the paragraph takes.</summary>
    int LinesFrom(int start, float width)
    {
        int count = 1;
        for (int end = Fill(start, width).End; cells[end].Rule != LineRule.Break; end = Fill(end, width).End) count++;
        return count;
    }

    float SeenWidth(int start, int end)
    {
        while (end > start && Is(end - 1, LineRule.Space)) end--;
        return WidthOf(start, end);
    }

    float WidthOf(int start, int end)
    {
        float width = 0;
        for (int i = start; i < end; i++) width += cells[i].Width;
        return width;
    }

    void AddLine(int start, int end, float width)
    {
        float size = 0;
        for (int i = start; i < end; i++) size = Math.Max(size, spans[cells[i].Span].Size);

        // A line takes its height where it ends, and an empty one has the size of its break.
        var last = spans[cells[end].Span];
        if (size == 0) size = last.Size;
        float top = lines.Count == 0 ? 0 : lines[^1].Bottom + spacing;
        float height = last.LineHeight > 0 ? last.LineHeight : size * LineShare;
        lines.Add(new(start, end, width, top, height, top + height / 2 + size * BaselineShare));
    }

    /// <summary>Drops the lines and characters that don't fit, and puts "…" where some are missing.</summary>
    public void Trim(Vector2 room, bool dots)
    {
        int fitting = 1;
        while (fitting < lines.Count && lines[fitting].Bottom <= room.Y + Tolerance) fitting++;
        bool dropped = fitting < lines.Count;
        lines.RemoveRange(fitting, lines.Count - fitting);

        for (int i = 0; i < fitting; i++)
        {
            bool last = dropped && i == fitting - 1;
            if (lines[i].Width > room.X + Tolerance || last && dots)
                Shorten(ref CollectionsMarshal.AsSpan(lines)[i], room.X + Tolerance, dots);
        }
    }

    void Shorten(ref TextLine line, float width, bool dots)
    {
        int end = line.End;
        float reached = WidthOf(line.Start, end);

        var sign = dots ? Cell(new Rune('…'), 0, cells[line.Start].Span) : default;
        while (end > line.Start && (reached + sign.Width > width || SplitsCharacter(end, line.End) || dots && Is(end - 1, LineRule.Space)))
            reached -= cells[--end].Width;

        if (dots) cells[end] = sign with { Source = cells[end++].Source };
        line = line with { End = end, Width = reached + sign.Width };
    }

    bool SplitsCharacter(int at, int end) => at < end && Is(at, LineRule.Mark);

    bool Is(int cell, LineRule rule) => (cells[cell].Rule & rule) != 0;

    /// <summary>The share of its size at which the text fits, down to the least size. Rather than breaking its lines, it shrinks.</summary>
    public float Fit(Vector2 room, in TextStyle style)
    {
        if (style.LeastSize <= 0 || style.LeastSize >= style.Size) return 1;

        Break(float.PositiveInfinity);
        float least = style.LeastSize / style.Size;
        float share = Math.Min((room.X + Tolerance) / Size.X, (room.Y + Tolerance) / Size.Y);
        if (share >= 1) return 1;
        if (Step(share, style.Size) is var whole && whole >= least) return whole;
        if (!style.Wrap) return least;

        for (share = 1; share > least; share = Step(share - Half / style.Size, style.Size))
        {
            Break(room.X / share);
            if (Size.Y * share <= room.Y + Tolerance) return share;
        }
        return least;
    }

    /// <summary>Sizes go by halves, so that many texts share the same glyphs.</summary>
    static float Step(float share, float size) => MathF.Floor(share * size / Half + 0.001f) * Half / size;
}
