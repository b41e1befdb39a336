/*
 * Works out by reflection which fields of a class are stored and under which names. Of refuses a
 * type that doesn't qualify, then gathers the type's own and inherited fields and drops those
 * marked NonSerialized. The result is kept per type, so callers share one array and must not
 * change it.
 */
namespace Corvel.Nrbf;

using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.Serialization;
using Varnel.Ostrel;

/// <summary>One field of a class that may be stored.</summary>
readonly record struct StoredField(string Name, FieldInfo Field)
{
    /// <summary>
    /// A refused type leaves no entry, because the factory throws, so it is checked again at each
    /// call.
    /// </summary>
    static readonly ConcurrentDictionary<Type, StoredField[]> known = [];

    /// <summary>A class allows its storing by being marked as serializable.</summary>
    public static StoredField[] Of(Type type) => known.GetOrAdd(type, static type =>
    {
        // With inherit off, a class derived from a marked one needs the mark itself.
        var isOurs = type.Assembly != typeof(object).Assembly && type.IsDefined(typeof(SerializableAttribute), inherit: false);
        if (!isOurs || type.IsAbstract || type.IsAssignableTo(typeof(ISerializable)))
            throw new SerializationException($"Type '{type}' is not marked as serializable.");

        const BindingFlags all = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
        var fields = type.GetFields(all).Select(field => new StoredField(StoredAttribute.NameOf(field), field)).ToList();
        // GetFields leaves out the private fields of base classes, so they are fetched level by
        // level. The class name and a plus before the field's name keep equal names at different
        // levels apart.
        for (var above = type.BaseType; above != null && above != typeof(object) && above != typeof(ValueType); above = above.BaseType)
            fields.AddRange(above.GetFields(all).Where(field => field.IsPrivate)
                .Select(field => new StoredField($"{StoredAttribute.NameOf(above)}+{StoredAttribute.NameOf(field)}", field)));
        return [.. fields.Where(field => !field.Field.IsDefined(typeof(NonSerializedAttribute)))];
    });
}
