namespace Engine;

/// <summary>Any triangles, plain or with a texture.</summary>
public sealed class Shape : Drawable
{
    (Vector2[] Points, Vector2[] Coords, int[] Triangles) given = ([], [], []);
    Vertex[]? corners;

    [FromTemplate]
    public Texture? Texture
    {
        get;
        set => (field, corners) = (value, null);
    }

    /// <summary>Points in the node's own space; their places in the texture from 0, 0 (bottom left) to 1, 1, or none; three points for each triangle.</summary>
    public void Set(Vector2[] points, Vector2[] coords, int[] triangles) => (given, corners) = ((points, coords, triangles), null);

    internal override void Paint(IPainter painter, in Matrix3x2 at, float alpha)
    {
        corners ??= Array.ConvertAll(given.Triangles, Corner);
        if (Material is not { Destroyed: false } material)
        {
            painter.Mesh(at, Texture, corners, Look(alpha));
            return;
        }

        var turn = material.Matrix("_MeshMatrix", Matrix4x4.Identity);
        painter.Mesh(new Matrix3x2(turn.M11, turn.M12, turn.M21, turn.M22, turn.M41, turn.M42) * at, Texture, corners, Look(alpha));
    }

    Vertex Corner(int i)
    {
        var coord = i < given.Coords.Length ? given.Coords[i] : default;
        return new(given.Points[i], new Vector2(coord.X, 1 - coord.Y) * new Vector2(Texture?.Width ?? 0, Texture?.Height ?? 0), new(255, 255, 255));
    }
}
