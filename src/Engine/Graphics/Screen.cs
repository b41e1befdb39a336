namespace Engine;

/// <summary>The phone's screen, which never changes.</summary>
public static class Screen
{
    public const int Width = 750, Height = 1334;

    public static Rect SafeArea => new(0, 0, Width, Height);

    /// <summary>The point where a camera shows a place in the world. Without camera they are the same.</summary>
    public static Vector2 PointOf(Camera? camera, Vector3 world) => camera?.ToScreen(world) ?? new(world.X, world.Y);
}
