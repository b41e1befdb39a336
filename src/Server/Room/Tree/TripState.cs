namespace Varnel.Ostrel.Server.Room;

using Varnel.Ostrel.Server.World;

/// <summary>Whether a player's avatars are out sharing fruit.</summary>
public sealed class TripState : Document
{
    public bool Unlocked { get; set; }

    /// <summary>When the avatars are back with a fruit; 0 once it has been taken.</summary>
    public long ReturnTime { get; set; }

    public bool HasTaken { get; set; }
}
