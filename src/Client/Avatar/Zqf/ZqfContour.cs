namespace Varnel.Ostrel.Avatar.Zqf;

using static ZqfObjectDef;

/// <summary>
/// A filled area, which the file holds as triangles: plain ones first, then two kinds with a quadratic curve from their first corner
/// to their third. The first kind is filled between curve and chord, the second between curve and control point.
/// </summary>
public sealed class ZqfContour
{
    const string ZQF_VECTOR_SHADER = "Varnel/Shader/ZqfVector";

    /// <summary>How far, in pixels, the straight pieces of a curve may stray from it.</summary>
    const float Tolerance = 0.05f;
    const int MostPieces = 16;

    readonly Vector2[] points;
    readonly ushort[] indices = [];
    readonly int plainEnd, convexEnd, concaveEnd;
    ZqfMesh? mesh;

    internal ZqfContour(ZqfTreeReader reader, Rect rect)
    {
        var file = reader.File;
        var hasCurves = file.Version >= BEZIER_VERSION;
        Fill = ZqfFill.Read(reader, rect);
        if (hasCurves)
        {
            plainEnd = file.Read<ushort>();
            convexEnd = plainEnd + file.Read<ushort>();
            concaveEnd = convexEnd + file.Read<ushort>();
        }
        points = reader.ReadArray(file.Read<ushort>(),
            () => INV_TWIPS * (hasCurves ? file.ReadPoint() : new Vector2(file.Read<short>(), -file.Read<short>())));
        Colors = reader.ReadArray(file.Read<ushort>(), file.ReadColor);
        if (Fill.Style == FILL_TYPES.FILL_INNER_RADIALGRADIENT) return;

        indices = reader.ReadArray(file.Read<ushort>(), file.Read<ushort>);
        if (!hasCurves) plainEnd = convexEnd = concaveEnd = indices.Length;
    }

    /// <summary>Only solid fills are drawn.</summary>
    public ZqfFill Fill { get; }

    /// <summary>One for each point; they aren't drawn.</summary>
    public IReadOnlyList<Rgba> Colors { get; }

    internal void MeshBuild(ZqfObjMovieClip player)
    {
        if (Fill.Style != FILL_TYPES.FILL_SOLID || points.Length == 0) return;

        var corners = new List<Vector2>();
        for (var i = 0; i + 2 < Math.Min(concaveEnd, indices.Length); i += 3)
        {
            if (Point(i) is not { } a || Point(i + 1) is not { } b || Point(i + 2) is not { } c) continue;

            if (i < plainEnd) corners.AddRange(a, b, c);
            else AddCurve(corners, a, b, c, hub: i < convexEnd ? a : b);
        }
        mesh = player.AddMesh("vector", ZQF_VECTOR_SHADER);
        mesh.Shape.Set([.. corners], [], [.. Enumerable.Range(0, corners.Count)]);
    }

    internal void Update(in ZqfPlacement at)
    {
        mesh?.Place(at, at.Player.IsAnimationClip ? at.Player.Z : -at.Player.Z);
        mesh?.Shape.Color = at.Color.Apply(Fill.Color);
    }

    Vector2? Point(int at) =>
        indices[at] < points.Length && points[indices[at]] is var point && float.IsFinite(point.X + point.Y) ? point : null;

    /// <summary>A fan of triangles from the hub to the curve.</summary>
    static void AddCurve(List<Vector2> corners, Vector2 from, Vector2 control, Vector2 to, Vector2 hub)
    {
        var bulge = (from - 2 * control + to).Length() / 4;
        var pieces = Math.Clamp((int)MathF.Ceiling(MathF.Sqrt(bulge / Tolerance)), 1, MostPieces);
        var last = from;
        for (var piece = 1; piece <= pieces; piece++)
        {
            var t = (float)piece / pieces;
            var next = piece == pieces ? to : Vector2.Lerp(Vector2.Lerp(from, control, t), Vector2.Lerp(control, to, t), t);
            if (last != hub) corners.AddRange(hub, last, next);
            last = next;
        }
    }
}
