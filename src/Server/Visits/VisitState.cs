namespace Varnel.Ostrel.Server.Visits;

using Varnel.Ostrel.Server.World;

/// <summary>Where a player has been, so that the next visit leads somewhere else.</summary>
public sealed class VisitState : Document
{
    /// <summary>The last hosts, newest first.</summary>
    public List<long> Hosts { get; set; } = [];

    /// <summary>The round of the friends goes on after this one.</summary>
    public long LastFriend { get; set; }

    /// <summary>Where they stood in the list.</summary>
    public int LastPlace { get; set; }

    /// <summary>When the player was last in each room. Whichever way led there, the visits from before are returned.</summary>
    public Dictionary<long, long> ReturnedAt { get; set; } = [];

    /// <summary>The round of return visits goes on with those who came from this time on.</summary>
    public long ReturnFrom { get; set; }
}
