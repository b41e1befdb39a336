namespace Engine;

using SkiaSharp;

/// <summary>
/// A text as pixels, to be stretched and turned while it moves: letters of a new size for every frame would take far too long.
/// </summary>
sealed class TextPicture : IDisposable
{
    const int Largest = 2048;

    static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear);

    readonly SKImage image;
    readonly SKRect area;

    TextPicture(SKImage image, SKRect area, in Color color, float scale)
    {
        this.image = image;
        this.area = area;
        Color = color;
        Scale = scale;
    }

    public Color Color { get; }
    public float Scale { get; }

    /// <summary>Null for texts too large to be kept.</summary>
    public static TextPicture? Of(TextLayout layout, in Color color, float scale)
    {
        // Letters and their outlines reach beyond the lines. Whole pixels let the letters be those already used on the screen.
        float edge = MathF.Ceiling((layout.Size.Y / layout.Lines / 4 + layout.Outline) * scale) / scale;
        int width = (int)((layout.Size.X + 2 * edge) * scale) + 1, height = (int)((layout.Size.Y + 2 * edge) * scale) + 1;
        if (width > Largest || height > Largest) return null;

        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        surface.Canvas.Scale(scale);
        surface.Canvas.Translate(edge, edge);
        layout.PaintGlyphs(surface.Canvas, color);
        return new(surface.Snapshot(), SKRect.Create(-edge, -edge, width / scale, height / scale), color, scale);
    }

    public void Paint(SKCanvas canvas, SKPaint paint) => canvas.DrawImage(image, area, smooth, paint);

    public void Dispose() => image.Dispose();
}
