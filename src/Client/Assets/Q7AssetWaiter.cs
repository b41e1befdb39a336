namespace Varnel.Ostrel;

using Corvel.Asset;

/// <summary>Loads item objects by the item's id. It uses what another waiter remembers, but remembers nothing itself.</summary>
public sealed class Q7AssetWaiter<T>(string key, Q7AssetCacheWaiter<T>? other) : AssetWaiter<T>(key) where T : Thing
{
    public override Observable<T?> LoadAsync(string id, string variant) =>
        other is not null && other.TryGetCache(id, out var known)
            ? Observable.Return<T?>(known)
            : LoadAsync(ItemBundle.Group(id), id, variant);
}
