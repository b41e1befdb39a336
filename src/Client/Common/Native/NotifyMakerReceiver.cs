namespace Varnel.Ostrel;

/// <summary>Hands the markers of its object's timeline to whoever plays it.</summary>
public sealed class NotifyMakerReceiver : Component, IMarkerReceiver
{
    Action<string>? onNotify;

    public void SetDelegate(Action<string> callback) => onNotify = callback;

    void IMarkerReceiver.Receive(string text) => onNotify?.Invoke(text);
}
