namespace Varnel.Ostrel.Server.Market;

using Varnel.Ostrel.Server.World;

/// <summary>A player's stall. What it lists has left their bag.</summary>
public sealed class Stall : Document
{
    /// <summary>Empty until the keeper names it.</summary>
    public string Title { get; set; } = "";

    public string Message { get; set; } = "";
    public string InteriorId { get; set; } = "";
    public List<Listing> Listings { get; set; } = [];

    /// <summary>The keeper has seen it once.</summary>
    public bool IsSetUp { get; set; }

    public DateOnly LastSaleOn { get; set; }
    public int SalesThatDay { get; set; }

    /// <summary>Of all sales that are too old for the history.</summary>
    public long ForgottenRevenue { get; set; }

    /// <summary>A <see cref="StallCustomer"/> is on the agenda.</summary>
    public bool ExpectsCustomer { get; set; }

    /// <summary>When a neighbour last laid out their goods.</summary>
    public DateOnly StockedOn { get; set; }

    public IEnumerable<Listing> Unsold() => Listings.Where(listing => !listing.IsSold);

    public int SalesOn(DateOnly day) => day == LastSaleOn ? SalesThatDay : 0;
}
