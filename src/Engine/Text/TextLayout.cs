using SkiaSharp;

namespace Engine;

/// <summary>A text broken into lines and ready to be painted. Its own space has the top left corner at 0, y going up.</summary>
public sealed partial class TextLayout
{
    public Vector2 Size { get; private init; }

    /// <summary>Paints the text below and right of the canvas's origin, y going down there. Parts with a colour of their own take only the alpha.</summary>
    internal void Paint(SKCanvas canvas, in Color color) { }
}
