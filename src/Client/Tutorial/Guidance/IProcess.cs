namespace Varnel.Ostrel.Tutorial;

using Varnel.Ostrel.Room;

/// <summary>A guide that runs inside a room. Disposing it closes what it keeps open and stops its timers.</summary>
public interface IProcess : IDisposable
{
    /// <summary>The player has tapped something while the guide allows taps.</summary>
    void SelectedObject(PotObject selected);
}
