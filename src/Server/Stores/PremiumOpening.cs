namespace Varnel.Ostrel.Server.Stores;

using Varnel.Ostrel.Proto.Store;

/// <summary>The time from an announcement until the first of the announced stores opens.</summary>
public sealed record PremiumOpening(long Start, long End, IReadOnlyList<StoreInfo> Stores)
{
    public string Id => $"{End}";

    /// <summary>The note on which those who wait talk.</summary>
    public string PageId => $"premium-{End}";
}
