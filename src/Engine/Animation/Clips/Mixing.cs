namespace Engine;

/// <summary>Interpolation between two values, in double precision.</summary>
static class Mixing
{
    public static double Number(double a, double b, double t) => a + (b - a) * t;

    public static float Number(float a, float b, double t) => (float)(a + ((double)b - a) * t);

    public static Vector2 Vector(Vector2 a, Vector2 b, double t) => new(Number(a.X, b.X, t), Number(a.Y, b.Y, t));

    public static Vector3 Vector(Vector3 a, Vector3 b, double t) => new(Number(a.X, b.X, t), Number(a.Y, b.Y, t), Number(a.Z, b.Z, t));

    public static Color Color(Color a, Color b, double t) => Engine.Color.Mix(a, b, (float)t);

    /// <summary>Turns the shorter way.</summary>
    public static double Angle(double a, double b, double t) => a + Math.IEEERemainder(b - a, 360) * t;

    /// <summary>Turns the shorter way, except to angles of a whole turn and more.</summary>
    public static Vector3 Angles(Vector3 a, Vector3 b, double t)
    {
        return new(Turn(a.X, b.X, t), Turn(a.Y, b.Y, t), Turn(a.Z, b.Z, t));

        static float Turn(float a, float b, double t) => Math.Abs(b) >= 360 ? Number(a, b, t) : (float)Angle(a, b, t);
    }
}
