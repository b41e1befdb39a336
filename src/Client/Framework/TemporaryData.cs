/*
 * Keeps each value as serialized bytes under an enum key, so changing an object after Add doesn't
 * alter what is stored. Get and Pop build a new object from the bytes.
 */
namespace Corvel;

using System.Diagnostics.CodeAnalysis;

/// <summary>Values for the running session. Each read gives a copy of its own.</summary>
public class TemporaryData<TKey> : IDisposable where TKey : struct, Enum
{
    readonly DataSerializer serializer = new();
    readonly Dictionary<TKey, byte[]> cache = [];

    /// <summary>
    /// Replaces an earlier value of the same key.
    /// </summary>
    public void Add<T>(TKey key, T value) => cache[key] = serializer.Serialize(value);

    [return: NotNullIfNotNull(nameof(defaultValue))]
    public T? Get<T>(TKey key, T? defaultValue = default) =>
        cache.TryGetValue(key, out var bytes) ? serializer.Deserialize<T>(bytes) : defaultValue;

    /// <summary>Reads and removes.</summary>
    [return: NotNullIfNotNull(nameof(defaultValue))]
    public T? Pop<T>(TKey key, T? defaultValue = default)
    {
        // If deserializing throws, the entry stays, as removal comes after.
        var value = Get(key, defaultValue);
        Remove(key);
        return value;
    }

    public bool ContainsKey(TKey key) => cache.ContainsKey(key);

    public void Remove(TKey key) => cache.Remove(key);

    /// <summary>
    /// Only empties the store.
    /// </summary>
    public void Dispose() => cache.Clear();
}
