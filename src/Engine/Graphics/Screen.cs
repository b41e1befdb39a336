namespace Engine;

/// <summary>The one phone that the game runs on. The window scales its finished picture.</summary>
public static partial class Screen
{
    public const int Width = 750;
    public const int Height = 1334;

    public static Rect SafeArea => new(0, 0, Width, Height);
}
