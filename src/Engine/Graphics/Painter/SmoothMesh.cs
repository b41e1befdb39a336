namespace Engine;

/// <summary>
/// Antialiases plain triangles, which the painter can't do itself: their outline moves half a pixel inwards,
/// and a fringe one pixel wide fades out from there.
/// </summary>
sealed class SmoothMesh
{
    static readonly Rgba Solid = new(255, 255, 255), Clear = new(255, 255, 255, 0);

    readonly Vector2[] points;
    readonly int[] triangles;
    readonly List<(int From, int To)> outline = [];

    /// <summary>For each point, the way that moves both of its outline edges one unit outwards. Zero inside.</summary>
    readonly Vector2[] miters;
    readonly Vertex[] corners;
    float builtFor;

    public SmoothMesh(Vector2[] points, int[] triangles)
    {
        this.points = points;
        this.triangles = Weld(points, triangles);
        miters = new Vector2[points.Length];
        FindOutline();
        corners = new Vertex[triangles.Length + 6 * outline.Count];
    }

    /// <param name="pixel">The size of a pixel in the points' units.</param>
    public Vertex[] Corners(float pixel)
    {
        if (Math.Abs(pixel - builtFor) <= 0.05f * pixel) return corners;

        builtFor = pixel;
        var at = 0;
        foreach (var point in triangles) corners[at++] = Inner(point);
        foreach (var (from, to) in outline)
        {
            ReadOnlySpan<Vertex> quad = [Inner(from), Inner(to), Outer(to), Inner(from), Outer(to), Outer(from)];
            quad.CopyTo(corners.AsSpan(at));
            at += quad.Length;
        }
        return corners;
    }

    Vertex Inner(int point) => new(points[point] - miters[point] * builtFor / 2, default, Solid);

    Vertex Outer(int point) => new(points[point] + miters[point] * builtFor / 2, default, Clear);

    /// <summary>Points at the same place become one, so that triangles which touch share their edge.</summary>
    static int[] Weld(Vector2[] points, int[] triangles)
    {
        var first = new Dictionary<Vector2, int>();
        return Array.ConvertAll(triangles, index => first.TryAdd(points[index], index) ? index : first[points[index]]);
    }

    /// <summary>The outline is made of the edges that belong to one triangle only.</summary>
    void FindOutline()
    {
        var opposite = new Dictionary<(int, int), int>();
        for (var first = 0; first + 2 < triangles.Length; first += 3)
            for (var side = 0; side < 3; side++)
            {
                int a = triangles[first + side], b = triangles[first + (side + 1) % 3];
                var edge = (Math.Min(a, b), Math.Max(a, b));
                if (!opposite.Remove(edge)) opposite.Add(edge, triangles[first + (side + 2) % 3]);
            }

        foreach (var ((from, to), third) in opposite)
        {
            var along = points[to] - points[from];
            var normal = new Vector2(along.Y, -along.X);
            var inwards = Vector2.Dot(normal, points[third] - points[from]);
            if (inwards == 0) continue;

            normal = Vector2.Normalize(inwards > 0 ? -normal : normal);
            miters[from] += normal;
            miters[to] += normal;
            outline.Add((from, to));
        }
        // Sharp corners are cut off at twice the width.
        foreach (ref var miter in miters.AsSpan()) miter *= 2 / Math.Max(miter.LengthSquared(), 1);
    }
}
