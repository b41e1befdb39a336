namespace Corvel.Asset;

public sealed class AssetBundleSizeManifest(IReadOnlyDictionary<string, long> size)
{
    public long GetSize(string assetBundleName) => size.GetValueOrDefault(assetBundleName);
}
