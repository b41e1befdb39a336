/*
 * Clips a convex polygon against a rectangle's four sides in turn, each pass working on the
 * corners that the last one left.
 */
namespace Engine;

static class Polygon
{
    /// <summary>Cuts a convex polygon down to a rectangle, in place, and returns how many corners it has then: up to four more.</summary>
    public static int Cut(Span<Vector2> corners, int count, Vector2 min, Vector2 max)
    {
        for (var axis = 0; axis < 2; axis++)
        {
            count = Cut(corners, count, axis, min[axis], side: 1);
            count = Cut(corners, count, axis, max[axis], side: -1);
        }
        return count;
    }

    static int Cut(Span<Vector2> corners, int count, int axis, float edge, int side)
    {
        // A pass can write more corners than it has read, so it reads from a copy.
        Span<Vector2> before = stackalloc Vector2[count];
        corners[..count].CopyTo(before);
        var kept = 0;
        for (var i = 0; i < count; i++)
        {
            Vector2 from = before[i], to = before[(i + 1) % count];
            float inside = (from[axis] - edge) * side, nextInside = (to[axis] - edge) * side;
            // A corner on the edge is kept and, as the product is 0, adds no crossing.
            if (inside >= 0) corners[kept++] = from;
            if (inside * nextInside >= 0) continue;

            // From 2 to 10 with the edge at 4: -2 / (-2 - 6) = 0.25, which gives 4.
            var crossing = from + (to - from) * (inside / (inside - nextInside));
            crossing[axis] = edge;
            corners[kept++] = crossing;
        }
        return kept;
    }
}
