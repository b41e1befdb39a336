namespace Corvel.Asset;

public sealed class Request<T>(string assetBundleName, IEnumerable<string> dependencies, string assetName) : IAssetRequest where T : Thing
{
    public Type AssetType => typeof(T);
    public IReadOnlyList<string> AssetBundleNames { get; } = [assetBundleName, .. dependencies];
    public string AssetName => assetName;
    public int RetryCount { get; private set; }

    /// <summary>Carries one value at most, then completes.</summary>
    public Subject<T?> Subject { get; } = new();

    public void Increment() => RetryCount++;

    public bool Equals(string bundle, string asset) => bundle == AssetBundleNames[0] && asset == AssetName;

    public bool Containts(string bundle) => AssetBundleNames.Contains(bundle);
}
