namespace Engine;

/// <summary>How a text looks and breaks.</summary>
public readonly record struct TextStyle()
{
    public float Size { get; init; } = 24;
    public bool Bold { get; init; }

    /// <summary>Tags like &lt;b&gt;, &lt;color=red&gt; and &lt;size=66%&gt; are obeyed. Off for whatever players write.</summary>
    public bool Markup { get; init; }

    /// <summary>Tags of the icon table show as pictures.</summary>
    public bool Icons { get; init; }

    public bool Wrap { get; init; } = true;

    /// <summary>
    /// Lines end with a phrase, unless a short text would need a further line. Not for texts that are typed: each letter could move the
    /// lines above.
    /// </summary>
    public bool Phrases { get; init; } = true;
    public Align Align { get; init; }
    public Overflow Overflow { get; init; }

    /// <summary>A text too large for its area shrinks down to this size. 0 keeps the size.</summary>
    public float LeastSize { get; init; }

    /// <summary>Added between lines, in hundredths of the size. At 0 a line is 1.5 times as high as its text.</summary>
    public float LineSpacing { get; init; }

    /// <summary>Width of the line drawn around the letters, half of it outside.</summary>
    public float Outline { get; init; }

    public Color OutlineColor { get; init; } = Color.White;
    public Color Color { get; init; } = Color.Black;

    /// <summary>Behind the text in pictures made of it.</summary>
    public Color Background { get; init; } = Color.None;
}
