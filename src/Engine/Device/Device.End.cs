namespace Engine;

public static partial class Device
{
    /// <summary>Notifies the listeners that must save before the program ends, then removes all listeners.</summary>
    internal static void End()
    {
        Keyboard.Finish();
        Quitting.Raise(Unit.Default);
        foreach (var signal in new[] { Focused, Paused, LowMemory, Quitting, CloseRequested, BackPressed }) signal.Clear();
        PageLost.Clear();
        Notifications.End();
        version = null;
    }
}
