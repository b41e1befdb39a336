namespace ContentBuilder.Vectors;

using System.Numerics;

/// <summary>Cuts an area into triangles by clipping ears. Neighbours share whole edges, so the player can find the outline.</summary>
static class Triangulation
{
    /// <summary>Three corners for each triangle; null where it can't be done.</summary>
    /// <param name="rings">Closed outlines that don't cross. One inside an odd number of others is a hole.</param>
    public static List<Vector2>? Of(IReadOnlyList<List<Vector2>> rings)
    {
        var around = rings.ToDictionary(ring => ring, ring => rings.Where(other => other != ring && Holds(other, ring)).ToList());
        var corners = new List<Vector2>();
        foreach (var outer in rings.Where(ring => around[ring].Count % 2 == 0))
        {
            var outline = Turned(outer, positive: true);
            var holes = new Queue<List<Vector2>>(rings
                .Where(ring => around[ring].Count == around[outer].Count + 1 && around[ring].Contains(outer))
                .OrderByDescending(ring => ring.Max(point => point.X)).Select(ring => Turned(ring, positive: false)));
            while (holes.TryDequeue(out var hole))
                if (!Bridge(outline, hole, holes)) return null;
            if (!ClipEars(outline, corners)) return null;
        }
        return corners;
    }

    /// <summary>Joins a hole to the outline by a cut from its rightmost point to the nearest one that it sees.</summary>
    static bool Bridge(List<Vector2> outline, List<Vector2> hole, IEnumerable<List<Vector2>> otherHoles)
    {
        var start = hole.IndexOf(hole.MaxBy(point => point.X));
        var from = hole[start];
        var walls = otherHoles.Append(hole).Append(outline).SelectMany(Edges).ToList();
        foreach (var at in Enumerable.Range(0, outline.Count).OrderBy(at => Vector2.DistanceSquared(outline[at], from)))
        {
            var to = outline[at];
            if (!Faces(outline, at, from) || !Faces(hole, start, to) || walls.Any(wall => Cross(wall.From, wall.To, from, to))) continue;

            outline.InsertRange(at + 1, [.. hole[start..], .. hole[..start], from, to]);
            return true;
        }
        return false;
    }

    /// <summary>The ear with the shortest cut goes first, which keeps slivers away.</summary>
    static bool ClipEars(List<Vector2> outline, List<Vector2> corners)
    {
        while (outline.Count >= 3)
        {
            var ear = Enumerable.Range(0, outline.Count)
                .OrderBy(at => Vector2.DistanceSquared(At(outline, at - 1), At(outline, at + 1)))
                .FirstOrDefault(at => IsEar(outline, at), -1);
            if (ear < 0) return Math.Abs(Area(outline)) < 0.01;

            corners.AddRange(At(outline, ear - 1), outline[ear], At(outline, ear + 1));
            outline.RemoveAt(ear);
        }
        return true;
    }

    static bool IsEar(List<Vector2> outline, int at)
    {
        Vector2 a = At(outline, at - 1), b = outline[at], c = At(outline, at + 1);
        return Turn(a, b, c) > 0
            && !outline.Any(p => p != a && p != b && p != c && Turn(a, b, p) >= 0 && Turn(b, c, p) >= 0 && Turn(c, a, p) >= 0);
    }

    /// <summary>Whether the way from a ring's corner to a point begins inside the area.</summary>
    static bool Faces(List<Vector2> ring, int at, Vector2 point)
    {
        Vector2 a = At(ring, at - 1), b = ring[at], c = At(ring, at + 1);
        return Turn(a, b, c) > 0 ? Turn(a, b, point) > 0 && Turn(b, c, point) > 0 : Turn(a, b, point) > 0 || Turn(b, c, point) > 0;
    }

    static bool Cross(Vector2 a, Vector2 b, Vector2 c, Vector2 d) => Turn(a, b, c) * Turn(a, b, d) < 0 && Turn(c, d, a) * Turn(c, d, b) < 0;

    /// <summary>Rings may touch at their corners, so the middle of an edge is tested.</summary>
    static bool Holds(List<Vector2> ring, List<Vector2> other)
    {
        var p = (other[0] + other[1]) / 2;
        var level = Edges(ring).Where(edge => (edge.From.Y > p.Y) != (edge.To.Y > p.Y));
        return level.Count(edge => (Turn(edge.From, edge.To, p) > 0) == (edge.To.Y > p.Y)) % 2 == 1;
    }

    static List<Vector2> Turned(List<Vector2> ring, bool positive) =>
        (Area(ring) > 0) == positive ? [.. ring] : [.. ring.AsEnumerable().Reverse()];

    static double Area(List<Vector2> ring) => Edges(ring).Sum(edge => Turn(default, edge.From, edge.To)) / 2;

    static IEnumerable<(Vector2 From, Vector2 To)> Edges(List<Vector2> ring) => ring.Select((point, at) => (point, At(ring, at + 1)));

    static Vector2 At(List<Vector2> ring, int at) => ring[(at + ring.Count) % ring.Count];

    static double Turn(Vector2 a, Vector2 b, Vector2 c) =>
        ((double)b.X - a.X) * ((double)c.Y - a.Y) - ((double)b.Y - a.Y) * ((double)c.X - a.X);
}
