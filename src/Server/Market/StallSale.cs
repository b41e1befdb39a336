namespace Varnel.Ostrel.Server.Market;

using Varnel.Ostrel.Server.World;

/// <summary>One sale, kept with its seller for a year: a row of both players' histories, and revenue until it is claimed.</summary>
public sealed class StallSale : Document
{
    public long Buyer { get; set; }
    public string ItemId { get; set; } = "";
    public int Price { get; set; }

    /// <summary>The price less the commission.</summary>
    public int Revenue { get; set; }

    public long At { get; set; }
    public bool WasLastCopy { get; set; }
    public bool IsClaimed { get; set; }
}
