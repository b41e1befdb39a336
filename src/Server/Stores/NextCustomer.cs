namespace Varnel.Ostrel.Server.Stores;

using Varnel.Ostrel.Server.World;

/// <summary>When the last <see cref="StoreCustomer"/> that has set out for a store arrives there.</summary>
public sealed class NextCustomer : Document
{
    public long Time { get; set; }
}
