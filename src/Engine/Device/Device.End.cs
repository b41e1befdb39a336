namespace Engine;

public static partial class Device
{
    /// <summary>Tells whoever has something to keep, then forgets all listeners.</summary>
    internal static void End()
    {
        Quitting.Raise(Unit.Default);
        foreach (var signal in new[] { Focused, Paused, LowMemory, Quitting, BackPressed }) signal.Clear();
        Notifications.End();
        version = null;
    }
}
