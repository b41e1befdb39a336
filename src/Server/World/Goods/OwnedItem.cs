namespace Varnel.Ostrel.Server.World;

/// <summary>
/// What a player has of one item, under the item's id. A used-up item stays with a stock of 0, since clients never drop one.
/// </summary>
public sealed class OwnedItem : Document
{
    public int Stock { get; set; }
    public long CreatedAt { get; set; }

    /// <summary>The last gain; spending leaves it.</summary>
    public long UpdatedAt { get; set; }
    public bool InCloak { get; set; }

    /// <summary>When each unit of a ticket ends, soonest first; empty for what stays.</summary>
    public List<long> Ends { get; set; } = [];
}
