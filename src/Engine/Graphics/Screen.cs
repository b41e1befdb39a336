namespace Engine;

/// <summary>The phone's screen, which never changes.</summary>
public static partial class Screen
{
    public const int Width = 750, Height = 1334;

    public static Rect SafeArea => new(0, 0, Width, Height);
}
