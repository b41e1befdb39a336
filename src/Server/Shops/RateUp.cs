namespace Varnel.Ostrel.Server.Shops;

using Varnel.Ostrel.Server.World;

/// <summary>When a player's latest rate-up item works, under the item's id.</summary>
public sealed class RateUp : Document
{
    public long Start { get; set; }
    public long End { get; set; }
}
