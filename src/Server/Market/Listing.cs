namespace Varnel.Ostrel.Server.Market;

/// <summary>One copy of an item on a stall's shelf. Sold, it stays there until the keeper clears it away.</summary>
public sealed class Listing
{
    public string Id { get; set; } = "";
    public string ItemId { get; set; } = "";
    public int Price { get; set; }
    public bool IsSold { get; set; }

    /// <summary>The keeper had no other; only a few of those may be sold in a month.</summary>
    public bool IsLastCopy { get; set; }
}
