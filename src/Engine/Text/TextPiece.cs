namespace Engine;

using SkiaSharp;

/// <summary>
/// What a layout paints in one go: all glyphs of one colour, or an icon. Rounding is the width of a line in the same colour.
/// </summary>
readonly record struct TextPiece(SKTextBlob? Glyphs, Color? Color, float Rounding, SKImage? Icon = null, SKRect Area = default);
