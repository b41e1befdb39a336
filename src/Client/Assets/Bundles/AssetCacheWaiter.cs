namespace Corvel.Asset;

using System.Diagnostics.CodeAnalysis;

/// <summary>Remembers what it has loaded by the asset's name. Only <see cref="Compress()"/> limits how much.</summary>
public class AssetCacheWaiter<T>(string key, int compressCount) : AssetWaiter<T>(key) where T : Thing
{
    readonly OrderedDictionary<string, T> cache = [];

    public bool TryGetCache(string assetName, [NotNullWhen(true)] out T? value) =>
        (value = cache.GetValueOrDefault(assetName.ToLowerInvariant()).Live()) is not null;

    public override Observable<T?> LoadAsync(string assetBundleName, string assetName, string variant) =>
        TryGetCache(assetName, out var known) ? Observable.Return<T?>(known) : base.LoadAsync(assetBundleName, assetName, variant);

    /// <summary>Forgets the oldest beyond the limit.</summary>
    public void Compress() => Compress(compressCount);

    public void Compress(int limit)
    {
        while (cache.Count > limit) cache.RemoveAt(0);
    }

    public void ClearCache() => cache.Clear();

    protected override void Keep(string assetName, T asset) => cache[assetName] = asset;
}
