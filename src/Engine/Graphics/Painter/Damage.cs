namespace Engine;

/// <summary>The dirty region, as a few rectangles. Two are merged where that costs less than painting both.</summary>
sealed class Damage
{
    const int Most = 12;

    /// <summary>Painting one rectangle more costs about as much as this many points.</summary>
    const float Overhead = 64 * 64;

    readonly Rect[] parts = new Rect[Most];
    int count;

    public ReadOnlySpan<Rect> Parts => parts.AsSpan(0, count);

    public bool IsEmpty => count == 0;

    public float Area
    {
        get
        {
            var sum = 0f;
            foreach (var part in Parts) sum += AreaOf(part);
            return sum;
        }
    }

    public void Clear() => count = 0;

    public void Add(Rect area)
    {
        if (area.IsEmpty) return;

        while (Nearest(area) is >= 0 and var nearest)
        {
            area = Around(area, parts[nearest]);
            parts[nearest] = parts[--count];
        }
        parts[count++] = area;
    }

    /// <summary>The part that the area should join, or -1.</summary>
    int Nearest(in Rect area)
    {
        var nearest = -1;
        var leastWaste = count == Most ? float.PositiveInfinity : Overhead;
        for (var i = 0; i < count; i++)
        {
            var waste = AreaOf(Around(area, parts[i])) - AreaOf(area) - AreaOf(parts[i]);
            if (waste >= leastWaste) continue;
            leastWaste = waste;
            nearest = i;
        }
        return nearest;
    }

    static Rect Around(in Rect a, in Rect b) => Rect.Between(Vector2.Min(a.Min, b.Min), Vector2.Max(a.Max, b.Max));

    static float AreaOf(in Rect area) => area.Width * area.Height;
}
