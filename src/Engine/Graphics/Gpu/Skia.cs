namespace Engine;

using System.Runtime.InteropServices;
using SkiaSharp;

/// <summary>The painting library's C functions, called directly: they take arrays of any length and allocate nothing.</summary>
static unsafe partial class Skia
{
    [LibraryImport("libSkiaSharp", EntryPoint = "sk_vertices_make_copy")]
    private static partial nint MakeVertices(
        SKVertexMode mode, int count, Vector2* places, Vector2* pixels, uint* tints, int indexCount, ushort* indices);

    [LibraryImport("libSkiaSharp", EntryPoint = "sk_vertices_unref")]
    private static partial void FreeVertices(nint vertices);

    [LibraryImport("libSkiaSharp", EntryPoint = "sk_canvas_draw_vertices")]
    private static partial void DrawVertices(nint canvas, nint vertices, SKBlendMode tinting, nint paint);

    /// <summary>Paints triangles; tinting says how their colours (src ARGB, straight alpha) meet the paint's shader.</summary>
    public static void DrawTriangles(
        this SKCanvas canvas, ReadOnlySpan<Vector2> places, ReadOnlySpan<Vector2> pixels, ReadOnlySpan<uint> tints,
        ReadOnlySpan<ushort> indices, SKBlendMode tinting, SKPaint paint)
    {
        fixed (Vector2* place = places, pixel = pixels)
        fixed (uint* tint = tints)
        fixed (ushort* index = indices)
        {
            var vertices = MakeVertices(SKVertexMode.Triangles, places.Length, place, pixel, tint, indices.Length, index);
            if (vertices == 0) return;

            DrawVertices(canvas.Handle, vertices, tinting, paint.Handle);
            FreeVertices(vertices);
        }
    }

    /// <summary>Paints a part of a list, given in its points, over one colour.</summary>
    public static void Paint(this SKCanvas canvas, PaintList list, in Matrix3x2 to, Rect part, Color clear)
    {
        var area = part.Transform(to);
        canvas.Save();
        canvas.ResetMatrix();
        canvas.ClipRect(new(MathF.Floor(area.Left), MathF.Floor(area.Bottom), MathF.Ceiling(area.Right), MathF.Ceiling(area.Top)));
        canvas.Clear(new SKColorF(clear.R, clear.G, clear.B, clear.A));
        list.Play(canvas, to, part);
        canvas.Restore();
    }

    /// <summary>The transform for the painting library. Both count a point as a row.</summary>
    public static SKMatrix ToSkia(this in Matrix3x2 m) => new(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1);
}
