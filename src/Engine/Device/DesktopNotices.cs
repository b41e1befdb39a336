namespace Engine;

/// <summary>The desktop's own notifications, for a player who looks elsewhere.</summary>
public static class DesktopNotices
{
    /// <summary>The window is minimised or without the focus.</summary>
    public static bool IsAway => Device.Window is { IsAway: true };

    /// <summary>False where no service shows notifications, and while the player is looking.</summary>
    /// <param name="clicked">Runs in a frame, after the window has been brought forward.</param>
    public static bool TryShow(string title, string text, Action clicked) =>
        Device.Window is { IsAway: true } window && window.TryNotify(title, text, () =>
        {
            window.Raise();
            clicked();
        });
}
