namespace Engine;

public static class Vectors
{
    /// <summary>The vector at length 1; zero stays zero.</summary>
    public static Vector3 Unit(this Vector3 v) => v == Vector3.Zero ? v : Vector3.Normalize(v);

    public static Vector2 Unit(this Vector2 v) => v == Vector2.Zero ? v : Vector2.Normalize(v);

    public static Vector2 Flat(this Vector3 v) => new(v.X, v.Y);
}
