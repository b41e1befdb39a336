/*
 * Does plain geometry on immutable rectangles; results are built from corners through Between,
 * which doesn't sort them.
 */
namespace Engine;

/// <summary>A rectangle with y going up: X and Y are its bottom left corner.</summary>
public readonly record struct Rect(float X, float Y, float Width, float Height)
{
    public float Left => X;
    public float Right => X + Width;
    public float Bottom => Y;
    public float Top => Y + Height;
    public Vector2 Min => new(X, Y);
    public Vector2 Max => new(X + Width, Y + Height);
    public Vector2 Size => new(Width, Height);
    public Vector2 Center => new(X + Width / 2, Y + Height / 2);
    /// <summary>
    /// Negated so that a NaN size counts as empty too.
    /// </summary>
    public bool IsEmpty => !(Width > 0 && Height > 0);

    public static Rect Between(Vector2 min, Vector2 max) => new(min.X, min.Y, max.X - min.X, max.Y - min.Y);

    /// <summary>
    /// The right and top edges are excluded, so a point on a shared edge belongs to only one
    /// neighbour.
    /// </summary>
    public bool Contains(Vector2 p) => p.X >= X && p.X < Right && p.Y >= Y && p.Y < Top;

    public bool Overlaps(in Rect other) => X < other.Right && other.X < Right && Y < other.Top && other.Y < Top;

    public Rect Intersect(in Rect other)
    {
        var min = Vector2.Max(Min, other.Min);
        // Keeps the size from going negative: spans 0 to 2 and 5 to 6 give min 5, max 5, width 0.
        return Between(min, Vector2.Max(min, Vector2.Min(Max, other.Max)));
    }

    /// <summary>
    /// Insets larger than the rectangle leave a negative size, which IsEmpty reports.
    /// </summary>
    public Rect Shrink(in Insets by) => new(X + by.Left, Y + by.Bottom, Width - by.Left - by.Right, Height - by.Top - by.Bottom);

    /// <summary>The upright rectangle around this one after the transform.</summary>
    public Rect Transform(in Matrix3x2 by)
    {
        // All four corners are needed, as a rotation can make any of them the outermost.
        Vector2 a = Vector2.Transform(Min, by), b = Vector2.Transform(Max, by);
        Vector2 c = Vector2.Transform(new(X, Top), by), d = Vector2.Transform(new(Right, Y), by);
        return Between(Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d)), Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d)));
    }
}
