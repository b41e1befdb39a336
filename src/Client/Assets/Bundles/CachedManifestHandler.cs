namespace Corvel.Asset;

/// <summary>Keeps the checksums on the device, so that bundles there can be checked before any server is asked.</summary>
public sealed class CachedManifestHandler(CachedManifestHandlerParam param, string cachePath)
{
    string baseUrl = param.baseUrl;
    AssetBundleCrcManifest? cachedCrcManifest;
    double? lastUpdateTime;

    /// <summary>The checksums have been read.</summary>
    public bool IsValid => cachedCrcManifest != null;

    public async Task LoadManifestAsync(string hash)
    {
        if (hash == "" || Time.Real - lastUpdateTime < AssetBundleManifestHandler.ReloadSeconds) return;

        var address = AssetPath.Join(baseUrl, hash, param.platformFolder);
        await ManifestHelper.DownloadCacheSecureCrc(address, param.crcSecureFileName, cachePath);
        lastUpdateTime = Time.Real;
        cachedCrcManifest = null;
    }

    public uint GetCachedCRC(string assetBundleName)
    {
        cachedCrcManifest ??= ManifestHelper.CreateCrcManifestFromCache(cachePath, param.crcSecureFileName, param.password);
        return cachedCrcManifest?.GetCrc(assetBundleName) ?? 0;
    }

    public void ChangeBaseUrl(string url)
    {
        if (!string.IsNullOrEmpty(url)) baseUrl = url;
    }

    public void Clear()
    {
        cachedCrcManifest = null;
        lastUpdateTime = null;
    }
}
