/*
 * Joins a Skia surface to a GpuTexture, so that a PaintList can be painted into it; the texture is
 * made first because the surface is created over its backend, and Free ends both.
 */
using SkiaSharp;

namespace Engine;

/// <summary>A texture that is painted on.</summary>
sealed class GpuSurface
{
    readonly SKSurface surface;

    public GpuSurface(int width, int height)
    {
        Texture = new(width, height, mipmapped: false);
        // Skia reports failure with null, which would otherwise surface only at the first Paint.
        surface = SKSurface.Create(Gpu.Skia, Texture.Backend, GRSurfaceOrigin.TopLeft, 0, SKColorType.Rgba8888)
            ?? throw new InvalidOperationException($"No surface of {width} × {height}");
    }

    public GpuTexture Texture { get; }

    /// <summary>Paints a list over what is there, or anew over one colour.</summary>
    public void Paint(PaintList list, in Matrix3x2 to, Color? clear)
    {
        _ = Gpu.Skia;
        var canvas = surface.Canvas;
        // Without a colour the old picture stays and the list goes over it.
        if (clear is { } color) canvas.Clear(new SKColorF(color.R, color.G, color.B, color.A));
        canvas.Save();
        list.Play(canvas, to);
        canvas.Restore();
    }

    public void Free()
    {
        _ = Gpu.Skia;
        // The surface goes before the texture that it draws into.
        surface.Dispose();
        Texture.Free();
    }
}
