namespace Varnel.Ostrel.Server.Visits;

using Varnel.Ostrel.Server.World;

/// <summary>The waterings in one run of an event: a player's, or as the world's document those of all players and neighbours.</summary>
public sealed class WateringTally : Document
{
    public int Waterings { get; set; }

    /// <summary>The world's: how many have watered.</summary>
    public int Entries { get; set; }

    /// <summary>A player's: the rewards are planned or sent.</summary>
    public bool IsRewarded { get; set; }

    /// <summary>A player's: the step that their page has last shown.</summary>
    public int WatchedStep { get; set; } = 1;
}
