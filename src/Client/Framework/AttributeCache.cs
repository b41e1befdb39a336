namespace Corvel;

using System.Reflection;

/// <summary>The values that an enumeration's members carry in their attributes, both ways.</summary>
public sealed class AttributeCache<TKey, TValue> where TKey : struct, Enum where TValue : notnull
{
    // Their fields keep the members in declaration order, which decides between equal values.
    readonly OrderedDictionary<TKey, TValue> cache = [];

    public AttributeCache()
    {
        foreach (var member in typeof(TKey).GetFields(BindingFlags.Public | BindingFlags.Static))
            foreach (var value in member.GetCustomAttributes(inherit: false))
                cache.Add((TKey)member.GetValue(null)!, ((IValue<TValue>)value).Value);
    }

    public TValue this[TKey member] => cache[member];

    public bool TryGetKey(TValue value, out TKey member)
    {
        foreach (var (key, known) in cache)
            if (EqualityComparer<TValue>.Default.Equals(known, value))
            {
                member = key;
                return true;
            }
        member = default;
        return false;
    }
}
