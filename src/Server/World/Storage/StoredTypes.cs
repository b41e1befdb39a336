namespace Varnel.Ostrel.Server.World;

using System.Collections.Concurrent;

/// <summary>The store knows documents and agenda entries by their class names alone, so no two may share one.</summary>
static class StoredTypes<TBase>
{
    static readonly ConcurrentDictionary<string, Type> types = [];

    static StoredTypes()
    {
        foreach (var type in Hooks.Classes.Where(type => type.IsSubclassOf(typeof(TBase)))) NameOf(type);
    }

    public static string NameOf(Type type) => types.GetOrAdd(type.Name, type) is var known && known == type
        ? type.Name
        : throw new InvalidOperationException($"{known.FullName} and {type.FullName} would be stored under one name.");

    public static Type Named(string name) => types[name];
}
