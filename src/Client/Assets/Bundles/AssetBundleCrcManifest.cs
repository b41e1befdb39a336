namespace Corvel.Asset;

public sealed class AssetBundleCrcManifest(IReadOnlyDictionary<string, uint> crc)
{
    /// <summary>0, which checks nothing, for an unknown bundle.</summary>
    public uint GetCrc(string assetBundleName)
    {
        if (crc.TryGetValue(assetBundleName, out var value)) return value;

        Log.Error($"[AssetBundleCrcManifest] not found AssetBundleName => {assetBundleName}");
        return 0;
    }
}
