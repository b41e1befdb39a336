namespace Varnel.Ostrel.Server.Money;

using Varnel.Ostrel.Server.World;

/// <summary>When each limited section has opened for a player.</summary>
public sealed class LimitedOffers : Document
{
    public Dictionary<string, long> OpenedAt { get; set; } = [];
}
