/*
 * Passes text through the window; without one, reads give "" and writes are dropped.
 */
namespace Engine;

public static class Clipboard
{
    public static string Text
    {
        get => Device.Window?.Clipboard ?? "";
        set
        {
            if (Device.Window is { } window) window.Clipboard = value;
        }
    }
}
