namespace Engine;

/// <summary>The machine and the program's life on it.</summary>
public static partial class Device
{
    /// <summary>The window got the focus back.</summary>
    public static Signal<Unit> Focused { get; } = new();

    /// <summary>The window lost the focus. The loop runs on.</summary>
    public static Signal<Unit> Paused { get; } = new();

    /// <summary>The player has put the window away.</summary>
    public static bool IsMinimised => Window is { IsMinimised: true };

    public static Signal<Unit> LowMemory { get; } = new();
    public static Signal<Unit> Quitting { get; } = new();

    /// <summary>The player closes the window. Whoever listens ends the program; if nobody does, it ends at once.</summary>
    public static Signal<Unit> CloseRequested { get; } = new();

    /// <summary>Escape, unless it only ended an edit.</summary>
    public static Signal<Unit> BackPressed { get; } = new();
}
