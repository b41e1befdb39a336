namespace Varnel.Ostrel;

using Corvel.Asset;

/// <summary>Loads item objects by the item's id, and remembers them.</summary>
public sealed class Q7AssetCacheWaiter<T>(string key, int cacheCount) : AssetCacheWaiter<T>(key, cacheCount) where T : Thing
{
    public override Observable<T?> LoadAsync(string id, string variant) => LoadAsync(ItemBundle.Group(id), id, variant);
}
