/*
 * Draws the same sprites in two ways for Result.Compare: as WorldSprite nodes before a camera, and
 * as one DrawTriangles call on a Skia canvas. Run fills one table with places, angles and tints
 * and makes the nodes from the same values, so both sides show the same picture. Paint works out
 * the corners itself and writes them into static arrays that are reused for each frame. On both
 * sides a sprite turns by one degree a frame.
 */
using System.Numerics;
using Engine;

namespace Bench;

/// <summary>1,000 tinted sprites that turn: nodes on one side, rows of a table on the other.</summary>
static class Sprites
{
    const int count = 1000, frames = 60;
    const float size = 48;

    public static Result Run(Headless phone)
    {
        var texture = new Texture(256, 256);
        for (var i = 0; i < texture.Pixels.Length; i++) texture.Pixels[i] = new((byte)(i % 256), (byte)(i / 256), 200);
        texture.Upload();
        var sprite = new Sprite(texture, new(8, 8, size, size), new(0.5f, 0.5f));

        var root = new Node("sprites");
        var camera = new Node("camera", root) { Position = new(0, 0, -5) }.Add<Camera>();
        // Half the screen's height at 100 pixels per unit, the scale by which the node positions
        // below are divided.
        camera.Size = Screen.Height / 200f;
        // The fixed seed gives the same scene in each run.
        var random = new Random(1);
        var rows = new (Vector2 At, float Turn, Color Tint, Node Node)[count];
        foreach (ref var row in rows.AsSpan())
        {
            // 24 is half of a sprite's size, which keeps an unturned sprite within the screen.
            var at = new Vector2(random.Next(24, Screen.Width - 24), random.Next(24, Screen.Height - 24));
            var node = new Node("sprite", root) { Position = new((at.X - Screen.Width / 2f) / 100, (at.Y - Screen.Height / 2f) / 100, 0) };
            var drawable = node.Add<WorldSprite>();
            drawable.Sprite = sprite;
            drawable.Color = new Color(1, random.NextSingle(), 1);
            row = (at, random.Next(360), drawable.Color, node);
        }

        var easel = new Easel();
        phone.Step();
        var result = Result.Compare("1,000 turning sprites", frames, frame =>
        {
            foreach (ref readonly var row in rows.AsSpan()) row.Node.Angles = new(0, 0, row.Turn + frame);
            phone.Step();
            easel.Engine();
        }, frame => easel.Plain(canvas => Paint(canvas, texture, rows, frame)));
        easel.Save("sprites");
        root.Destroy();
        return result;
    }

    static void Paint(SkiaSharp.SKCanvas canvas, Texture texture, (Vector2 At, float Turn, Color Tint, Node Node)[] rows, int frame)
    {
        canvas.ResetMatrix();
        canvas.Clear(SkiaSharp.SKColors.Black);
        for (var i = 0; i < count; i++)
        {
            var (sin, cos) = MathF.SinCos((rows[i].Turn + frame) * MathF.PI / 180);
            // Half edges of the turned square. Skia's y runs downwards, so the height is flipped
            // and the sine's sign with it: at 0 degrees x is (24, 0), at 90 degrees it is (0,
            // -24), which points up.
            Vector2 x = new Vector2(cos, -sin) * (size / 2), y = new Vector2(sin, cos) * (size / 2),
                at = rows[i].At with { Y = Screen.Height - rows[i].At.Y };
            var tint = (Rgba)rows[i].Tint;
            places[i * 4] = at - x - y;
            places[i * 4 + 1] = at + x - y;
            places[i * 4 + 2] = at + x + y;
            places[i * 4 + 3] = at - x + y;
            // One ARGB value for all four corners. An opaque alpha makes the int negative, but the
            // cast keeps its bits.
            tints.AsSpan(i * 4, 4).Fill((uint)(tint.A << 24 | tint.R << 16 | tint.G << 8 | tint.B));
        }
        brush.Shader = texture.Gpu!.LargeShader;
        canvas.DrawTriangles(places, pixels, tints, quads, SkiaSharp.SKBlendMode.Modulate, brush);
    }

    static readonly SkiaSharp.SKPaint brush = new() { IsAntialias = false, Color = SkiaSharp.SKColors.White };
    static readonly Vector2[] places = new Vector2[count * 4];
    static readonly Vector2[] pixels =
        [.. Enumerable.Repeat(new Vector2[] { new(8, 8), new(8 + size, 8), new(8 + size, 8 + size), new(8, 8 + size) }, count)
            .SelectMany(corners => corners)];
    static readonly uint[] tints = new uint[count * 4];
    /// <summary>
    /// Two triangles per square: the second square gives 4, 5, 6, 4, 6, 7. The largest index is
    /// 3,999, which fits a ushort.
    /// </summary>
    static readonly ushort[] quads =
        [.. Enumerable.Range(0, count).SelectMany(quad => new[] { 0, 1, 2, 0, 2, 3 }.Select(corner => (ushort)(quad * 4 + corner)))];
}
