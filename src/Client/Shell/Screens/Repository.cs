/*
 * Caches values for a set of keys fixed at construction; for a key outside it, TryGet and Add log
 * an error and store or find nothing.
 */
namespace Varnel.Ostrel;

/// <summary>Keeps values of some keys. When it is full, the oldest makes room.</summary>
public sealed class Repository<TKey, TValue>(IEnumerable<TKey> keys, int cacheLimit) where TKey : notnull where TValue : class
{
    readonly HashSet<TKey> keys = [.. keys];
    readonly OrderedDictionary<TKey, TValue> cache = [];

    public bool ContainsKey(TKey key) => keys.Contains(key);

    public bool TryGet(TKey type, out TValue? result)
    {
        result = null;
        return IsRegistered(type) && cache.TryGetValue(type, out result);
    }

    public void Add(TKey type, TValue src)
    {
        if (!IsRegistered(type)) return;

        // Removing first puts a key that is added again at the end, as the newest. TryGet doesn't
        // move it, so age counts from the last Add.
        cache.Remove(type);
        cache.Add(type, src);
        // A limit below 1 means no limit. With 10, adding an eleventh key drops the entry at index
        // 0.
        if (cacheLimit >= 1 && cache.Count > cacheLimit) cache.RemoveAt(0);
    }

    bool IsRegistered(TKey key)
    {
        if (ContainsKey(key)) return true;

        Log.Error($"{key} : unregistered key.");
        return false;
    }
}
