/*
 * Flattens a path into rings of points that Triangulation can cut up. Of first lets Skia resolve
 * overlaps, then walks the verbs: a move opens a ring and the others extend the newest one. Curves
 * are sampled densely, and Thin then drops the points that the tolerance makes needless.
 */
namespace ContentBuilder.Vectors;

using System.Numerics;
using SkiaSharp;

/// <summary>Turns a filled path into closed rings of straight edges that don't cross.</summary>
static class Outlines
{
    /// <summary>How far, in pixels, an edge may stray from its curve.</summary>
    const float Tolerance = 0.08f;
    const int Samples = 24;

    public static List<List<Vector2>> Of(SKPath path)
    {
        using var simple = path.Simplify();
        using var verbs = (simple ?? path).CreateRawIterator();
        var rings = new List<List<Vector2>>();
        var given = new SKPoint[4];
        // A line or curve repeats the current point as its first, which the ring already holds, so
        // only later points are added. Close needs no case, since Thin joins the ends itself.
        while (verbs.Next(given) is not SKPathVerb.Done and var verb)
        {
            var p = Array.ConvertAll(given, point => new Vector2(point.X, point.Y));
            var weight = verb == SKPathVerb.Conic ? verbs.ConicWeight() : 1;
            switch (verb)
            {
                case SKPathVerb.Move: rings.Add([p[0]]); break;
                case SKPathVerb.Line: rings[^1].Add(p[1]); break;
                case SKPathVerb.Quad or SKPathVerb.Conic: rings[^1].AddRange(Sample(t => Conic(p, weight, t))); break;
                case SKPathVerb.Cubic: rings[^1].AddRange(Sample(t => Cubic(p, t))); break;
            }
        }
        // Fewer than three points enclose no area.
        return [.. rings.Select(Thin).Where(ring => ring.Count >= 3)];
    }

    static IEnumerable<Vector2> Sample(Func<float, Vector2> curve) => Enumerable.Range(1, Samples).Select(i => curve((float)i / Samples));

    static Vector2 Conic(Vector2[] p, float weight, float t)
    {
        float first = (1 - t) * (1 - t), middle = 2 * t * (1 - t) * weight, last = t * t;
        return (first * p[0] + middle * p[1] + last * p[2]) / (first + middle + last);
    }

    /// <summary>
    /// A cubic is the blend of two quadratics, over its first three and its last three points.
    /// </summary>
    static Vector2 Cubic(Vector2[] p, float t) => Vector2.Lerp(Conic(p, 1, t), Conic(p[1..], 1, t), t);

    /// <summary>Keeps only the points that the outline needs (Douglas and Peucker).</summary>
    static List<Vector2> Thin(List<Vector2> ring)
    {
        Vector2[] closed = [.. ring, ring[0]];
        var kept = new List<Vector2>();
        Keep(0, closed.Length - 1);
        return kept;

        void Keep(int from, int to)
        {
            var farthest = Enumerable.Range(from, to - from).MaxBy(Distance);
            if (Distance(farthest) <= Tolerance)
            {
                // Only the start of a stretch is added, as its end starts the next one; so the
                // repeated first point never shows up twice. A square keeps its four corners in
                // order.
                kept.Add(closed[from]);
                return;
            }
            Keep(from, farthest);
            Keep(farthest, to);

            float Distance(int at)
            {
                Vector2 edge = closed[to] - closed[from], way = closed[at] - closed[from];
                // On the whole ring both ends coincide, so the distance is measured to that point.
                var along = edge == default ? 0 : Math.Clamp(Vector2.Dot(way, edge) / edge.LengthSquared(), 0, 1);
                return (way - along * edge).Length();
            }
        }
    }
}
