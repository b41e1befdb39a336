namespace Corvel.Asset;

/// <summary>The bundles on the disk. Each has a folder with one file for each version, named by its hash; normally that is one.</summary>
public sealed class AssetBundleCacheHandler
{
    readonly string cachePath, arrivals;

    public AssetBundleCacheHandler(string cachePath)
    {
        this.cachePath = cachePath;
        // What the last run began and didn't end lies here.
        arrivals = cachePath + ".new";
        if (Directory.Exists(arrivals)) Directory.Delete(arrivals, recursive: true);
        Directory.CreateDirectory(cachePath);
    }

    /// <summary>Null if the name leads out of the cache.</summary>
    public string? GetCachePath(string assetBundleName, Hash128 hash) => AssetPath.Below(cachePath, $"{assetBundleName}/{hash}");

    public bool IsCache(string assetBundleName, Hash128 hash) => hash != default && File.Exists(GetCachePath(assetBundleName, hash));

    /// <summary>The hash of the newest version here, or all zeros.</summary>
    public Hash128 GetCacheHash(string assetBundleName)
    {
        if (AssetPath.Below(cachePath, assetBundleName) is not { } folder || !Directory.Exists(folder)) return default;

        foreach (var file in Directory.GetFiles(folder).OrderByDescending(File.GetLastWriteTimeUtc))
            if (Hash128.TryParse(Path.GetFileName(file), null, out var hash)) return hash;
        return default;
    }

    /// <summary>A place for a file that isn't known to be whole.</summary>
    public string NewArrival() => Path.Combine(Directory.CreateDirectory(arrivals).FullName, Guid.NewGuid().ToString("N"));

    /// <summary>Takes a whole bundle in; older versions go.</summary>
    public void Keep(string arrival, string place)
    {
        var folder = Directory.CreateDirectory(Path.GetDirectoryName(place)!);
        File.Move(arrival, place, overwrite: true);
        foreach (var file in folder.GetFiles())
            if (file.FullName != place) file.Delete();
    }

    public async Task<bool> CacheClear()
    {
        try
        {
            await Loop.Background(() => Directory.CreateDirectory(cachePath).Delete(recursive: true));
            Directory.CreateDirectory(cachePath);
            return true;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The cache wasn't emptied: {failure.Message}");
            return false;
        }
    }
}
