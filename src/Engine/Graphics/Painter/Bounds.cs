/*
 * Collects the smallest rectangle around the points and areas added, starting inside out so that
 * the first point sets both corners.
 */
namespace Engine;

/// <summary>Grows around whatever is added to it.</summary>
struct Bounds()
{
    Vector2 min = new(float.PositiveInfinity), max = new(float.NegativeInfinity);

    /// <summary>
    /// With nothing added, min still exceeds max and the result is empty.
    /// </summary>
    public readonly Rect Rect => min.X <= max.X ? Rect.Between(min, max) : default;

    public void Add(Vector2 point)
    {
        min = Vector2.Min(min, point);
        max = Vector2.Max(max, point);
    }

    public void Add(ReadOnlySpan<Vector2> points)
    {
        foreach (var point in points) Add(point);
    }

    public void Add(in Rect area)
    {
        // The corners of an empty area would stretch the bounds for nothing.
        if (area.IsEmpty) return;

        Add(area.Min);
        Add(area.Max);
    }
}
