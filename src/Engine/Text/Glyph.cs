namespace Engine;

/// <summary>A character's picture in one of the fonts; the width is that at size 1.</summary>
readonly record struct Glyph(ushort Id, byte Face, LineRule Rule, float Width);
