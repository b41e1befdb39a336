namespace Engine;

/// <summary>One character of a layout, or an icon in its place. Source is its index in the text.</summary>
record struct TextCell(int Source, int Span, ushort Glyph, byte Face, LineRule Rule, float Width)
{
    /// <summary>In place of a font's number: the glyph is an icon's.</summary>
    public const byte Icon = byte.MaxValue;
}
