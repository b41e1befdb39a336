namespace Varnel.Ostrel.Server.World;

using System.Collections.Concurrent;

/// <summary>The store knows documents and agenda entries by their stored names alone, so no two may share one.</summary>
static class StoredTypes<TBase>
{
    static readonly ConcurrentDictionary<string, Type> types = [];
    static readonly ConcurrentDictionary<Type, string> names = [];

    static StoredTypes()
    {
        foreach (var type in Hooks.Classes.Where(type => type.IsSubclassOf(typeof(TBase)))) NameOf(type);
    }

    public static ICollection<Type> All => types.Values;

    public static string NameOf(Type type) => names.GetOrAdd(type, static type =>
    {
        var name = StoredAttribute.NameOf(type);
        var known = types.GetOrAdd(name, type);
        return known == type
            ? name
            : throw new InvalidOperationException($"{known.FullName} and {type.FullName} would be stored under one name.");
    });

    /// <summary>Null if no class goes by the name any more.</summary>
    public static Type? Find(string name) => types.GetValueOrDefault(name);
}
