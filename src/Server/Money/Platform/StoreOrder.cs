namespace Varnel.Ostrel.Server.Money;

using Varnel.Ostrel.Server.World;

/// <summary>An order at the stand-in store. It belongs to the world, since the store knows no players.</summary>
public sealed class StoreOrder : Document
{
    public string Customer { get; set; } = "";
    public string Buyer { get; set; } = "";
    public string Product { get; set; } = "";

    /// <summary>Lies ahead while the payment is deferred.</summary>
    public long PaidAt { get; set; }

    /// <summary>The end of a subscription; 0 for anything else.</summary>
    public long Until { get; set; }
    public bool IsConfirmed { get; set; }
}
