namespace Engine;

using System.Runtime.CompilerServices;

/// <summary>The triangles of images that don't simply fill their box.</summary>
static class ImageMesh
{
    [InlineArray(15)]
    struct Corners
    {
        Vertex first;
    }

    public static void Plain(IPainter painter, in Matrix3x2 at, in Rect box, Fill fill, float amount, in Look look)
    {
        // As a sprite, the opaque ground of a page lets the painter leave out all that lies behind it.
        if (fill is not (Fill.Bar or Fill.Circle) && look is { Material: null, Color.A: >= 1 })
        {
            painter.Sprite(at, Texture.White, new(1, 1, 2, 2), box, look);
            return;
        }

        var corners = new Corners();
        var count = fill is Fill.Bar or Fill.Circle ? Cut(corners, box, default, fill, amount) : Quad(corners, box, default);
        if (count > 0) painter.Mesh(at, null, ((ReadOnlySpan<Vertex>)corners)[..count], look);
    }

    public static void Part(IPainter painter, in Matrix3x2 at, in Rect box, Sprite sprite, Fill fill, float amount, in Look look)
    {
        var corners = new Corners();
        var count = Cut(corners, box, sprite.Area, fill, amount);
        if (count > 0) painter.Mesh(at, sprite.Texture, ((ReadOnlySpan<Vertex>)corners)[..count], look);
    }

    /// <summary>
    /// Corners keep their size, edges stretch one way, the middle both ways. A box smaller than its corners shrinks them.
    /// </summary>
    public static void Sliced(IPainter painter, in Matrix3x2 at, in Rect box, Sprite sprite, in Look look)
    {
        Insets border = sprite.Border, margin = sprite.Margin;
        float unit = 1 / sprite.Density, area = sprite.Area.Width, high = sprite.Area.Height;
        float shrinkX = Math.Min(1, box.Width / Math.Max(1e-3f, (border.Left + border.Right - margin.Left - margin.Right) * unit));
        float shrinkY = Math.Min(1, box.Height / Math.Max(1e-3f, (border.Top + border.Bottom - margin.Top - margin.Bottom) * unit));
        if (!(shrinkX > 0)) shrinkX = 1;
        if (!(shrinkY > 0)) shrinkY = 1;
        float x = unit * Math.Min(shrinkX, shrinkY), y = x;  // round corners stay round

        ReadOnlySpan<float> lefts =
        [
            box.Left - margin.Left * x, box.Left + (border.Left - margin.Left) * x,
            box.Right - (border.Right - margin.Right) * x, box.Right + margin.Right * x,
        ];
        ReadOnlySpan<float> tops =
        [
            box.Top + margin.Top * y, box.Top - (border.Top - margin.Top) * y,
            box.Bottom + (border.Bottom - margin.Bottom) * y, box.Bottom - margin.Bottom * y,
        ];
        ReadOnlySpan<float> columns = [0, border.Left, area - border.Right, area];
        ReadOnlySpan<float> rows = [0, border.Top, high - border.Bottom, high];

        // As sprites, not as one mesh, so that the painter may leave out what is hidden.
        for (var row = 0; row < 3; row++)
        {
            for (var column = 0; column < 3; column++)
            {
                var to = Rect.Between(new(lefts[column], tops[row + 1]), new(lefts[column + 1], tops[row]));
                if (to.IsEmpty) continue;

                // An edge shows a part of itself rather than all of it squashed: the mipmap for that would blur it across, too.
                var (left, width) = Shown(columns, column, column == 1 && row != 1 ? to.Width / x : float.MaxValue);
                var (top, height) = Shown(rows, row, row == 1 && column != 1 ? to.Height / y : float.MaxValue);
                painter.Sprite(at, sprite.Texture, new(sprite.Area.X + left, sprite.Area.Y + top, width, height), to, look);
            }
        }
    }

    /// <summary>The middle of one of the three strips, no longer than given.</summary>
    static (float Start, float Length) Shown(ReadOnlySpan<float> strips, int at, float most)
    {
        float length = strips[at + 1] - strips[at], shown = Math.Min(length, most);
        return (strips[at] + (length - shown) / 2, shown);
    }

    /// <summary>Repeats the picture from the top left; the last row and column are cut.</summary>
    public static void Tiled(IPainter painter, in Matrix3x2 at, in Rect box, Sprite sprite, in Look look)
    {
        var tile = sprite.Area.Size / sprite.Density;
        if (!(tile.X > 0 && tile.Y > 0)) return;

        for (var top = box.Top; top > box.Bottom; top -= tile.Y)
            for (var left = box.Left; left < box.Right; left += tile.X)
            {
                float width = Math.Min(tile.X, box.Right - left), height = Math.Min(tile.Y, top - box.Bottom);
                var from = new Rect(sprite.Area.X, sprite.Area.Y, width * sprite.Density, height * sprite.Density);
                painter.Sprite(at, sprite.Texture, from, new(left, top - height, width, height), look);
            }
    }

    static int Quad(Span<Vertex> corners, in Rect to, in Rect from)
    {
        var topLeft = new Vertex(new(to.Left, to.Top), new(from.X, from.Y), white);
        var topRight = new Vertex(new(to.Right, to.Top), new(from.X + from.Width, from.Y), white);
        var bottomLeft = new Vertex(new(to.Left, to.Bottom), new(from.X, from.Y + from.Height), white);
        var bottomRight = new Vertex(new(to.Right, to.Bottom), new(from.X + from.Width, from.Y + from.Height), white);
        corners[0] = topLeft;
        corners[1] = topRight;
        corners[2] = bottomLeft;
        corners[3] = topRight;
        corners[4] = bottomRight;
        corners[5] = bottomLeft;
        return 6;
    }

    static readonly Rgba white = new(255, 255, 255);

    static int Cut(Span<Vertex> corners, in Rect box, in Rect part, Fill fill, float amount)
    {
        amount = Math.Clamp(amount, 0, 1);
        if (amount <= 0) return 0;
        if (amount >= 1) return Quad(corners, box, part);
        if (fill == Fill.Bar) return Quad(corners, box with { Width = box.Width * amount }, part with { Width = part.Width * amount });

        // A fan around the middle: from the top over the corners passed, clockwise, to where the amount ends.
        ReadOnlySpan<Vector2> around = [new(0, 1), new(1, 1), new(1, -1), new(-1, -1), new(-1, 1)];
        var angle = amount * MathF.Tau;
        var end = new Vector2(MathF.Sin(angle), MathF.Cos(angle));
        end /= Math.Max(Math.Abs(end.X), Math.Abs(end.Y));

        var count = 0;
        var passed = amount < 0.125f ? 0 : (int)((amount - 0.125f) * 4) + 1;
        for (var i = 0; i <= passed; i++)
        {
            corners[count++] = Corner(default, box, part);
            corners[count++] = Corner(around[i], box, part);
            corners[count++] = Corner(i == passed ? end : around[i + 1], box, part);
        }
        return count;
    }

    static Vertex Corner(Vector2 side, in Rect box, in Rect part) => new(
        box.Center + side * box.Size / 2,
        new(part.X + part.Width * (side.X + 1) / 2, part.Y + part.Height * (1 - side.Y) / 2),
        white);
}
