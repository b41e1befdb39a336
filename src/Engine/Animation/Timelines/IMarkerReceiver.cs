namespace Engine;

/// <summary>A component that receives the markers of a timeline on its node.</summary>
public interface IMarkerReceiver
{
    void Receive(string text);
}
