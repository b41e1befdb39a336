namespace Engine;

/// <summary>Any triangles, plain or with a texture. Plain ones get a smooth outline.</summary>
public sealed class Shape : Drawable
{
    Vector2[] points = [], coords = [];
    int[] triangles = [];
    Vertex[]? textured;
    SmoothMesh? smooth;

    [FromTemplate]
    public Texture? Texture
    {
        get;
        set
        {
            field = value;
            textured = null;
        }
    }

    /// <summary>Applied to the points before the node's own place. Unlike a node it can shear them.</summary>
    public Matrix3x2 Matrix { get; set; } = Matrix3x2.Identity;

    /// <param name="points">In the node's own space.</param>
    /// <param name="coords">Their places in the texture from 0, 0 (bottom left) to 1, 1, or none.</param>
    /// <param name="triangles">Three indices of points for each triangle.</param>
    public void Set(Vector2[] points, Vector2[] coords, int[] triangles)
    {
        this.points = points;
        this.coords = coords;
        this.triangles = triangles;
        textured = null;
        smooth = null;
    }

    internal override void Paint(IPainter painter, in Matrix3x2 at, float alpha)
    {
        var place = Matrix * at;
        var pixelsPerUnit = MathF.Sqrt(Math.Abs(place.GetDeterminant()));
        if (!(pixelsPerUnit > 0)) return;

        var corners = Texture is null
            ? (smooth ??= new(points, triangles)).Corners(pixel: 1 / pixelsPerUnit)
            : textured ??= Array.ConvertAll(triangles, Corner);
        painter.Mesh(place, Texture, corners, Look(alpha));
    }

    Vertex Corner(int i)
    {
        var coord = i < coords.Length ? coords[i] : default;
        return new(points[i], new Vector2(coord.X * Texture!.Width, (1 - coord.Y) * Texture.Height), new(255, 255, 255));
    }
}
