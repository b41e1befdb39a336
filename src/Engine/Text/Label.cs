namespace Engine;

/// <summary>A text in its box. On a node without rectangle it stands in the world, around the node's place.</summary>
public class Label : Drawable, IContent
{
    /// <summary>A point of text on a node without rectangle, in world units.</summary>
    const float WorldPoint = 0.01f;

    string text = "";
    TextStyle style = new() { Align = Align.Center, Color = default };
    TextLayout? layout;
    Vector2 laidOut;

    public Label() => Color = new Rgba(0x5A, 0x46, 0x36);

    [FromTemplate]
    public virtual string Text
    {
        get => text;
        set
        {
            value ??= "";
            if (text == value) return;

            text = value;
            Changed();
        }
    }

    /// <summary>Obeys tags like &lt;b&gt;, &lt;color=red&gt; and &lt;size=66%&gt;. Off for whatever players write.</summary>
    [FromTemplate] public bool Markup { get => style.Markup; set => Style = style with { Markup = value }; }

    /// <summary>Shows the tags of the icon table as pictures.</summary>
    [FromTemplate] public bool Icons { get => style.Icons; set => Style = style with { Icons = value }; }
    [FromTemplate] public bool Wrap { get => style.Wrap; set => Style = style with { Wrap = value }; }
    [FromTemplate] public bool Bold { get => style.Bold; set => Style = style with { Bold = value }; }
    [FromTemplate] public float Size { get => style.Size; set => Style = style with { Size = value }; }

    /// <summary>A text too large for the box shrinks down to this size before <see cref="Overflow"/> counts. 0 keeps the size.</summary>
    [FromTemplate] public float LeastSize { get => style.LeastSize; set => Style = style with { LeastSize = value }; }

    /// <summary>Added between lines, in hundredths of the size. At 0 a line is 1.5 times as high as its text.</summary>
    [FromTemplate] public float LineSpacing { get => style.LineSpacing; set => Style = style with { LineSpacing = value }; }

    /// <summary>Width of the line around the letters, half of it outside.</summary>
    [FromTemplate] public float Outline { get => style.Outline; set => Style = style with { Outline = value }; }
    [FromTemplate] public Color OutlineColor { get => style.OutlineColor; set => Style = style with { OutlineColor = value }; }
    [FromTemplate] public Align Align { get => style.Align; set => Style = style with { Align = value }; }
    [FromTemplate] public Overflow Overflow { get => style.Overflow; set => Style = style with { Overflow = value }; }

    /// <summary>The width of the text without further line breaks.</summary>
    public float WantedWidth => TextLayout.Measure(text, style with { LeastSize = 0, Overflow = Overflow.Spill }).X;

    /// <summary>The height of the text at the box's present width.</summary>
    public float WantedHeight => TextLayout.Measure(text, style with { Overflow = Overflow.Spill }, LineWidth).Y;

    /// <summary>All of the above in one.</summary>
    public TextStyle Style
    {
        get => style with { Color = Color };
        private protected set
        {
            value = value with { Color = default };
            if (style == value) return;

            style = value;
            Changed();
        }
    }

    float LineWidth => Node is Box { Rect.Width: > 0 and var width } ? width : float.PositiveInfinity;

    /// <summary>The text, or as much of its beginning as fits together with "…". The width is that of unbroken lines.</summary>
    public string Cut(string text, float maxWidth, float maxHeight) => TextLayout.Cut(text, style, LineWidth, new(maxWidth, maxHeight));

    /// <summary>Shown in place of the text while a word is being composed in it.</summary>
    internal string? Composing
    {
        get;
        set
        {
            if (field == value) return;

            field = value;
            layout = null;
        }
    }

    /// <summary>Where the caret stands before a character, in the box's own space.</summary>
    /// <inheritdoc cref="TextLayout.Caret"/>
    internal Rect Caret(int index, bool after = false)
    {
        var caret = LayOut(out var corner).Caret(index, after);
        return caret with { X = caret.X + corner.X, Y = caret.Y + corner.Y };
    }

    /// <summary>The character at a point of the box's own space.</summary>
    internal int IndexAt(Vector2 point) => LayOut(out var corner).IndexAt(point - corner);

    /// <summary>Text may stand out of its box, and outlines out of the text.</summary>
    internal override Rect Reach
    {
        get
        {
            var lines = LayOut(out var corner);
            float edge = style.Outline + style.Size / 2;
            return new Rect(corner.X, corner.Y - lines.Size.Y, lines.Size.X, lines.Size.Y).Shrink(new(-edge));
        }
    }

    internal override void Paint(IPainter painter, in Matrix3x2 at, float alpha)
    {
        if (text.Length == 0 && Composing == null) return;

        var lines = LayOut(out var corner);
        var place = Matrix3x2.CreateTranslation(corner);
        if (Node is not Engine.Box) place *= Matrix3x2.CreateScale(WorldPoint);
        painter.Text(place * at, lines, Look(alpha));
    }

    TextLayout LayOut(out Vector2 corner)
    {
        var box = Node as Box;
        var area = box?.Rect ?? default;
        if (layout == null || laidOut != area.Size)
        {
            layout = TextLayout.Of(Composing ?? text, style, box == null ? new(float.PositiveInfinity) : area.Size);
            laidOut = area.Size;
        }
        corner = layout.CornerIn(area, Align);
        return layout;
    }

    float IContent.Wanted(int axis) => axis == 0 ? WantedWidth : WantedHeight;

    void Changed()
    {
        layout = null;
        if (On) Layout.Mark(Node);
    }
}
