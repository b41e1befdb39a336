namespace Varnel.Ostrel.Server.Invites;

using Varnel.Ostrel.Server.World;

/// <summary>The tiers that a player has claimed in one run of the campaign, whose start is its id.</summary>
public sealed class ClaimedTiers : Document
{
    public HashSet<string> Ids { get; set; } = [];
}
