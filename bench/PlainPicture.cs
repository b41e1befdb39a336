/*
 * Records one frame's painting calls as steps and paints them again with Skia. Of hands a new
 * picture to the painter, whose calls to Sprite, Mesh, Text, Clip and Unclip add steps in order.
 * Paint then gathers neighbouring quads or meshes of one texture and one way of painting in static
 * arrays, and Flush draws them in one call. The arrays, brush and round rectangle are shared by
 * the pictures, so just one may paint at a time; the steps stay, so a picture can be painted
 * repeatedly.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using Engine;

namespace Bench;

/// <summary>
/// What a program without engine would do for one frame: it knows its pictures and texts in their order, works out their corners and paints
/// neighbours with one texture together. Recorded from the engine's own calls.
/// </summary>
sealed class PlainPicture : IPainter
{
    /// <summary>
    /// The order matters: Paint takes what comes after Mesh for a step that can't be joined with
    /// others.
    /// </summary>
    enum Kind { Quad, Mesh, Text, Clip, Unclip }

    readonly record struct Step(
        Kind Kind, Matrix3x2 At, Texture? Texture = null, Rect From = default, Rect To = default, Look Look = default,
        Vertex[]? Mesh = null, TextLayout? Text = null, float Radius = 0);

    /// <summary>
    /// The side of a block, in the texture's pixels.
    /// </summary>
    const int Block = 64;

    static readonly Rect screen = new(0, 0, Screen.Width, Screen.Height);
    static readonly SkiaSharp.SKPaint brush = new() { IsAntialias = false, Color = SkiaSharp.SKColors.White };
    static readonly SkiaSharp.SKRoundRect round = new();
    /// <summary>
    /// The corners of the batch being gathered, alike in index across the three arrays. There is
    /// room for 60,000, or 15,000 quads; a batch beyond that makes SetVertex throw.
    /// </summary>
    static readonly Vector2[] places = new Vector2[60_000], pixels = new Vector2[60_000];
    static readonly uint[] tints = new uint[60_000];
    /// <summary>
    /// Two triangles for each quad, over its four corners: quad 1 gives 4, 5, 6 and 4, 6, 7. The
    /// highest index is 59,999, which a ushort holds.
    /// </summary>
    static readonly ushort[] quads =
        [.. Enumerable.Range(0, 15_000).SelectMany(quad => new[] { 0, 1, 2, 0, 2, 3 }.Select(corner => (ushort)(quad * 4 + corner)))];

    readonly List<Step> steps = [];

    public static PlainPicture Of(Action<IPainter> paint)
    {
        var picture = new PlainPicture();
        paint(picture);
        return picture;
    }

    public void Sprite(in Matrix3x2 at, Texture texture, Rect from, Rect to, in Look look)
    {
        // What is fully transparent or lies off the screen leaves no step.
        if (look.Color.A <= 0 || !to.Transform(at).Overlaps(screen)) return;
        // Drops the steps so far when an opaque picture reaches all four edges of the screen. With
        // a texture that isn't opaque, or an alpha below 1, what lies beneath would show through,
        // so the steps stay.
        if (texture.Opaque && look.Color.A >= 1 && to.Transform(at) is var area && area.Left <= 0 && area.Bottom <= 0
            && area.Right >= screen.Right && area.Top >= screen.Top) steps.Clear();
        // Cutting up starts where the shorter side exceeds 128 pixels; smaller pictures remain one
        // quad.
        var isLarge = texture.Blocks != null && Math.Min(from.Width, from.Height) > 2 * Block;
        foreach (var part in isLarge ? FilledParts(texture.Blocks!, from) : [from])
        {
            var scale = to.Size / from.Size;
            var size = part.Size * scale;
            // The texture's y runs down and the target's runs up, so the part is measured from the
            // target's top. With from 256 by 256 at 0, 0 and to 512 by 512 at 0, 0, the scale is
            // 2, and the block at 64, 0 lands at x 128 and y 512 - 0 - 128 = 384, 128 wide and
            // high.
            var place = new Rect(to.X + (part.X - from.X) * scale.X, to.Top - (part.Y - from.Y) * scale.Y - size.Y, size.X, size.Y);
            steps.Add(new(Kind.Quad, at, texture, part, isLarge ? place : to, look));
        }
    }

    /// <summary>Like the engine, it leaves out the blocks of a large picture that are empty.</summary>
    static IEnumerable<Rect> FilledParts(PixelBlocks blocks, Rect from)
    {
        // Goes through the grid row by row and joins filled neighbours in a row into one part. If
        // blocks 0, 1 and 3 of five are filled, it yields 0 to 128 and 192 to 256.
        for (var y = from.Y; y < from.Top; y += Block)
            for (var x = from.X; x < from.Right; x += Block)
            {
                // The intersection trims blocks that reach beyond the picture's edge.
                var run = from.Intersect(new(x, y, Block, Block));
                if (blocks.IsClear(run)) continue;

                // Moves the outer loop's x along with the run, so that the blocks just joined
                // aren't yielded again.
                for (; x + Block < from.Right && !blocks.IsClear(run with { X = x + Block, Width = Block }); x += Block)
                    run = from.Intersect(run with { Width = run.Width + Block });
                yield return run;
            }
    }

    public void Mesh(in Matrix3x2 at, Texture? texture, ReadOnlySpan<Vertex> triangles, in Look look)
    {
        // The triangles are copied, since a span may not be kept beyond the call.
        if (look.Color.A > 0 && !triangles.IsEmpty) steps.Add(new(Kind.Mesh, at, texture, Look: look, Mesh: triangles.ToArray()));
    }

    public void Text(in Matrix3x2 at, TextLayout text, in Look look)
    {
        // The text's box hangs down from its origin, hence the negative y.
        if (look.Color.A > 0 && new Rect(0, -text.Size.Y, text.Size.X, text.Size.Y).Transform(at).Overlaps(screen))
            steps.Add(new(Kind.Text, at, Look: look, Text: text));
    }

    /// <summary>
    /// Recorded without a test of visibility, because it becomes a Save on the canvas that the
    /// Unclip step restores.
    /// </summary>
    public void Clip(in Matrix3x2 at, Rect area, float radius) => steps.Add(new(Kind.Clip, at, To: area, Radius: radius));

    public void Unclip() => steps.Add(new(Kind.Unclip, default));

    public void Paint(SkiaSharp.SKCanvas canvas)
    {
        // Turns the engine's upward y into the canvas's downward one: y becomes Screen.Height - y.
        var flip = new Matrix3x2(1, 0, 0, -1, 0, Screen.Height);
        canvas.ResetMatrix();
        canvas.Clear(SkiaSharp.SKColors.Black);
        canvas.SetMatrix(flip.ToSkia());
        var count = 0;
        Texture? texture = null;
        Kind kind = default;
        Paint way = default;
        foreach (ref readonly var step in System.Runtime.InteropServices.CollectionsMarshal.AsSpan(steps))
        {
            if (step.Kind > Kind.Mesh)
            {
                // What was gathered so far lies beneath this step, or outside its clip, so it must
                // be drawn first.
                Flush(canvas, kind, texture, way, ref count);
                PaintTextOrClip(canvas, step, flip);
                continue;
            }

            var wanted = Engine.Paint.For(step.Look, step.Texture, step.From, out var color);
            if (step.Texture != texture || step.Kind != kind || wanted != way)
            {
                // Has to come before the three assignments, as the gathered corners belong to the
                // old texture, kind and way. At the first step the count is 0 and nothing is
                // drawn.
                Flush(canvas, kind, texture, way, ref count);
                texture = step.Texture;
                kind = step.Kind;
                way = wanted;
            }
            if (kind == Kind.Quad)
            {
                var tint = Argb((Rgba)color);
                var (from, to, at) = (step.From, step.To, step.At);
                // The corners go round from the top left, in the order that the indices in quads
                // expect. They are transformed here and not by the canvas, so that quads with
                // different matrices fit into one draw call.
                SetVertex(count++, Vector2.Transform(new(to.Left, to.Top), at), from.Min, tint);
                SetVertex(count++, Vector2.Transform(new(to.Right, to.Top), at), new(from.Right, from.Y), tint);
                SetVertex(count++, Vector2.Transform(new(to.Right, to.Bottom), at), from.Max, tint);
                SetVertex(count++, Vector2.Transform(new(to.Left, to.Bottom), at), new(from.X, from.Top), tint);
            }
            else
            {
                // A mesh has a tint for each vertex, which is multiplied by the look's color.
                foreach (ref readonly var vertex in step.Mesh.AsSpan())
                    SetVertex(count++, Vector2.Transform(vertex.Place, step.At), vertex.Pixel, Argb((Rgba)(vertex.Tint * color)));
            }
        }
        // The last batch has no following step to flush it.
        Flush(canvas, kind, texture, way, ref count);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static void SetVertex(int index, Vector2 place, Vector2 pixel, uint tint)
    {
        places[index] = place;
        pixels[index] = pixel;
        tints[index] = tint;
    }

    void PaintTextOrClip(SkiaSharp.SKCanvas canvas, in Step step, in Matrix3x2 flip)
    {
        switch (step.Kind)
        {
            case Kind.Text:
                // Turns the text over before the step's own matrix, or the flip would show the
                // glyphs upside down.
                canvas.SetMatrix((Matrix3x2.CreateScale(1, -1) * step.At * flip).ToSkia());
                step.Text!.PaintGlyphs(canvas, step.Look.Color);
                canvas.SetMatrix(flip.ToSkia());
                break;
            case Kind.Clip:
                // Saved while the matrix is the flip, so that Restore brings back both the former
                // clip and that matrix.
                canvas.Save();
                canvas.SetMatrix((step.At * flip).ToSkia());
                // Bottom is passed as Skia's top, since it is the smaller y here; this keeps the
                // height positive.
                var area = new SkiaSharp.SKRect(step.To.Left, step.To.Bottom, step.To.Right, step.To.Top);
                if (step.Radius > 0)
                {
                    // At most half the shorter side: a radius of 30 on 100 by 40 becomes 20.
                    var radius = Math.Min(step.Radius, Math.Min(area.Width, area.Height) / 2);
                    round.SetRect(area, radius, radius);
                    canvas.ClipRoundRect(round, antialias: true);
                }
                else canvas.ClipRect(area);
                canvas.SetMatrix(flip.ToSkia());
                break;
            default:
                canvas.Restore();
                break;
        }
    }

    /// <summary>
    /// Draws the gathered corners with one call and sets the caller's count back to 0, so that the
    /// arrays fill from the start again.
    /// </summary>
    static void Flush(SkiaSharp.SKCanvas canvas, Kind kind, Texture? texture, in Paint way, ref int count)
    {
        if (count == 0) return;

        // Judged by the top edge of the first quad alone: its length as placed against its length
        // in the texture's pixels. That verdict goes for the whole batch.
        var large = kind == Kind.Quad
            && Vector2.Distance(places[0], places[1]) >= GpuTexture.LeastLarge * Vector2.Distance(pixels[0], pixels[1]);
        way.Prepare(brush, texture, large);
        // Quads need six indices for four corners, so 12 corners give 18. Meshes go without
        // indices, three corners to a triangle, and without a texture no pixels are passed.
        canvas.DrawTriangles(places.AsSpan(0, count), texture == null ? default : pixels.AsSpan(0, count), tints.AsSpan(0, count),
            kind == Kind.Quad ? quads.AsSpan(0, count / 4 * 6) : default, way.Tinting, brush);
        count = 0;
    }

    /// <summary>
    /// Alpha goes into the highest byte, then red, green and blue: opaque red is 0xFFFF0000.
    /// </summary>
    static uint Argb(Rgba c) => (uint)(c.A << 24 | c.R << 16 | c.G << 8 | c.B);
}
