namespace Engine;

static class Tilted
{
    static readonly Rgba Solid = new(255, 255, 255), Clear = new(255, 255, 255, 0);

    /// <summary>
    /// Paints a whole picture. If it is opaque and tilted, its outline moves half a point inwards, and a fringe one point wide fades out
    /// from there. The pieces of a larger picture would show their seams.
    /// </summary>
    public static void Whole(this IPainter painter, in Matrix3x2 at, Texture texture, Rect from, Rect to, in Look look)
    {
        var isUpright = at.M12 == 0 && at.M21 == 0 || at.M11 == 0 && at.M22 == 0;
        if (isUpright || look.Material is not null || !texture.Opaque && texture.Blocks?.Covers(from) != true)
        {
            painter.Sprite(at, texture, from, to, look);
            return;
        }

        var half = 0.5f / MathF.Sqrt(Math.Abs(at.GetDeterminant()));
        Rect inner = to.Shrink(new Insets(half)), outer = to.Shrink(new Insets(-half));
        painter.Sprite(at, texture, from, inner, look);

        Span<Vertex> fringe = stackalloc Vertex[24];
        for (var side = 0; side < 4; side++)
        {
            var next = (side + 1) % 4;
            ReadOnlySpan<Vertex> quad =
            [
                Corner(inner, side, Solid), Corner(inner, next, Solid), Corner(outer, next, Clear),
                Corner(inner, side, Solid), Corner(outer, next, Clear), Corner(outer, side, Clear),
            ];
            quad.CopyTo(fringe[(side * 6)..]);
        }
        painter.Mesh(at, texture, fringe, look);

        // Clockwise from the top left. Pixels count from the top.
        Vertex Corner(in Rect of, int i, Rgba tint)
        {
            bool isRight = i is 1 or 2, isLow = i >= 2;
            return new(
                new(isRight ? of.Right : of.Left, isLow ? of.Bottom : of.Top), new(isRight ? from.Right : from.X, isLow ? from.Top : from.Y), tint);
        }
    }
}
