namespace Engine;

/// <summary>Paints caret, selection and composition into the text of the field that is being edited.</summary>
sealed class KeyboardView : Drawable
{
    static readonly Color caretColor = new Rgba(0x5C, 0xBF, 0x92), selectionColor = new Rgba(0x5C, 0xBF, 0x92, 0x50),
        markColor = new Rgba(0x5A, 0x46, 0x36);

    double touched;
    float? home;

    public Keyboard Keyboard { get; set; } = null!;

    public void Touched() => touched = Time.Real;

    /// <summary>The character at a point of the screen.</summary>
    public int? IndexAt(Vector2 point) =>
        Label is { } label ? Math.Min(label.IndexAt(Node.ToLocal(new(point, 0)).Flat()), Keyboard.Text.Length) : null;

    /// <summary>The length of the tag that shows as an icon there, or 0.</summary>
    public int IconAt(int index) =>
        Label is { Icons: true } && TextIcons.Find(Keyboard.Text.AsSpan(index), out var length) >= 0 ? length : 0;

    /// <summary>The character above or below another one; null past the first or last line.</summary>
    public int? Line(int index, int way)
    {
        if (Label is not { } label) return null;

        var from = label.Caret(index);
        var to = new Vector2(from.X, from.Center.Y - way * from.Height);
        return label.IndexAt(to) is var found && label.Caret(found).Center.Y is var y && Math.Abs(y - from.Center.Y) < from.Height / 2
            ? null
            : found;
    }

    /// <summary>What the field shows its text with; that may be a view of its own beside the field's label.</summary>
    Label? Label => Node.Get<TextView>() ?? Node.Get<Label>();

    protected override void OnLate()
    {
        if (Label is not { } label) return;

        // What the label shows belongs to the field; only a composition in its midst is added here.
        label.Composing = !Keyboard.Composes ? null : Keyboard.IsSecret ? new(TextInput.Hidden, Keyboard.Shown.Length) : Keyboard.Shown;
        if (!label.Wrap && Keyboard.Field is Box field) Follow(label, field);
        if (Keyboard.Rests) return;

        var line = label.Caret(Keyboard.Composes ? Keyboard.ShownCaret : Keyboard.Selection.Start);
        Vector2 from = Node.ToWorld(new(line.X, line.Bottom, 0)).Flat(), to = Node.ToWorld(new(line.X, line.Top, 0)).Flat();
        var box = Box.Rect.Transform(Node.World.Flat);
        Device.Window?.StartTyping(new(box.X, from.Y, box.Width, to.Y - from.Y), from.X);
    }

    protected override void OnDisable()
    {
        if (Label is { } label) label.Composing = null;
        Box.Shift = Box.Shift with { X = home ?? Box.Shift.X };
    }

    /// <summary>Moves a single line that is longer than its field along with the caret.</summary>
    void Follow(Label label, Box field)
    {
        const float edge = 22;
        home ??= Box.Shift.X;
        float left = Math.Max(field.Rect.Left + edge, InField(0) + home.Value - Box.Shift.X), right = field.Rect.Right - edge;
        float end = InField(Keyboard.Shown.Length), caret = InField(Keyboard.ShownCaret);

        var back = Math.Clamp(right - end, 0, home.Value - Box.Shift.X);
        caret += back;
        var move = back + (caret > right ? right - caret : caret < left ? left - caret : 0);
        Box.Shift = Box.Shift with { X = Math.Min(home.Value, Box.Shift.X + move) };

        float InField(int index) => field.ToLocal(Node.ToWorld(new(label.Caret(index).X, 0, 0))).X;
    }

    public override int LateOrder => 30;

    internal override Rect Reach => new(float.MinValue / 4, float.MinValue / 4, float.MaxValue / 2, float.MaxValue / 2);

    internal override void Paint(IPainter painter, in Matrix3x2 at, float alpha)
    {
        if (Label is not { } label) return;

        var (start, length) = Keyboard.Selection;
        if (Keyboard.Composing.Length > 0)
        {
            Under(painter, at, label, start, Keyboard.Composing.Length, 1.5f, markColor.Fade(alpha));
            if (Keyboard.Marked.Length > 0)
                Under(painter, at, label, start + Keyboard.Marked.Start, Keyboard.Marked.Length, 3.5f, markColor.Fade(alpha));
        }
        else if (length > 0)
        {
            Under(painter, at, label, start, length, 0, selectionColor.Fade(selectionColor.A * alpha));
            return;
        }
        if ((Time.Real - touched) % 1.06 > 0.53) return;

        var caret = label.Caret(Keyboard.ShownCaret);
        Fill(painter, at, new(caret.X - 1, caret.Bottom + caret.Height * 0.12f, 2.5f, caret.Height * 0.76f), caretColor.Fade(alpha));
    }

    /// <summary>Marks a stretch of text line by line: with a bar of that height below it, or at 0 as a whole.</summary>
    static void Under(IPainter painter, in Matrix3x2 at, Label label, int start, int length, float height, Color color)
    {
        var from = label.Caret(start);
        for (var i = start; i < start + length;)
        {
            var last = i;
            var to = from;
            while (last < start + length && label.Caret(last + 1, after: true) is var next && Math.Abs(next.Y - from.Y) < 1)
            {
                to = next;
                last++;
            }
            Fill(painter, at,
                new(from.X, from.Bottom + (height > 0 ? from.Height * 0.1f : 0), to.X - from.X, height > 0 ? height : from.Height), color);
            i = Math.Max(last, i + 1);
            from = label.Caret(i);
        }
    }

    static void Fill(IPainter painter, in Matrix3x2 at, Rect area, Color color) =>
        ImageMesh.Plain(painter, at, area, Engine.Fill.Plain, 1, new(color));
}
