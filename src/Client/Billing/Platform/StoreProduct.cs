namespace Varnel.Ostrel.Billing;

using Varnel.Ostrel.Proto.Platform;

/// <summary>A product at the platform's store, with this device's latest order of it.</summary>
public sealed class StoreProduct(string id, bool isSubscription, StoreListing? listing)
{
    public string Id => id;
    public bool IsSubscription => isSubscription;

    /// <summary>Null if the store doesn't sell it.</summary>
    public StoreListing? Listing => listing;

    /// <summary>False if the store has an order of it, but the game hasn't named it.</summary>
    public bool IsRegistered { get; init; } = true;
    public Order? Order { get; set; }
    public string Receipt => Order?.Receipt ?? "";

    public bool IsSubscribed =>
        PlatformStoreTerms.Read(Receipt) is { Pending: false } paid && TimeUtility.GetCurrentUnixTimestampMillis() < paid.ExpireTime;
}
