namespace Engine;

using SkiaSharp;

/// <summary>A texture that is painted on.</summary>
sealed class GpuSurface
{
    readonly SKSurface surface;

    public GpuSurface(int width, int height)
    {
        Texture = new(width, height, mipmapped: false);
        surface = SKSurface.Create(Gpu.Skia, Texture.Backend, GRSurfaceOrigin.TopLeft, 0, SKColorType.Rgba8888)
            ?? throw new InvalidOperationException($"No surface of {width} × {height}");
        Texture.Surface = surface;
    }

    public GpuTexture Texture { get; }

    /// <summary>Paints parts of a list anew, over one colour.</summary>
    public void Paint(PaintList list, in Matrix3x2 to, ReadOnlySpan<Rect> parts, Color clear)
    {
        _ = Gpu.Skia;
        foreach (var part in parts) surface.Canvas.Paint(list, to, part, clear);
        surface.Flush();  // the library doesn't know that surface and texture are one
    }
}
