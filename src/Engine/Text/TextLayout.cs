using SkiaSharp;

namespace Engine;

/// <summary>A text broken into lines and ready to be painted. Its own space has the top left corner at 0, y going up.</summary>
public sealed partial class TextLayout
{
    public Vector2 Size { get; private init; }

    /// <summary>Paints on a canvas whose origin is the layout's top left corner, y going down. Of the paint, filter and blending are kept.</summary>
    internal void Paint(SKCanvas canvas, SKPaint paint, in Color color) { }
}
