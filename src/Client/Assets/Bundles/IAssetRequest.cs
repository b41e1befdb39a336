namespace Corvel.Asset;

/// <summary>What a waiter asks for, whatever its type.</summary>
public interface IAssetRequest
{
    Type AssetType { get; }

    /// <summary>The bundle that holds the asset, then all that it needs.</summary>
    IReadOnlyList<string> AssetBundleNames { get; }

    /// <summary>Empty asks for the bundle alone.</summary>
    string AssetName { get; }

    int RetryCount { get; }
    void Increment();
}
