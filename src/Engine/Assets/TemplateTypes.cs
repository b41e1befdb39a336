namespace Engine;

using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;

/// <summary>Finds the classes that XML assets name. Any assembly that uses the engine may have them.</summary>
static class TemplateTypes
{
    static readonly Dictionary<string, Type?> found = [];
    static ILookup<string, Definition>? all;
    static bool stale;

    // The runtime holds its loader's lock during this event. Waiting here for a search, which needs that lock, would hang the program.
    static TemplateTypes() => AppDomain.CurrentDomain.AssemblyLoad += static (_, loaded) =>
    {
        if (UsesEngine(loaded.LoadedAssembly)) Volatile.Write(ref stale, true);
    };

    /// <summary>By its plain name, or with its namespace where two share one. Null if there is none, or more than one.</summary>
    public static Type? Find(string name)
    {
        lock (found)
        {
            if (Interlocked.Exchange(ref stale, false))
            {
                found.Clear();
                all = null;
            }
            if (found.TryGetValue(name, out var type)) return type;

            all ??= AppDomain.CurrentDomain.GetAssemblies().Where(UsesEngine).SelectMany(DefinitionsIn).ToLookup(one => one.Name);
            var same = all[name[(name.LastIndexOf('.') + 1)..]].Select(one => one.Module.ResolveType(one.Token))
                .Where(type => type is { IsClass: true, IsAbstract: false } && (!name.Contains('.') || type.FullName == name)).ToArray();
            if (same.Length > 1) same = Array.FindAll(same, type => type.IsSubclassOf(typeof(Thing)));
            return found[name] = same.Length == 1 ? same[0] : null;
        }
    }

    static bool UsesEngine(Assembly assembly) =>
        assembly == typeof(Thing).Assembly || assembly.GetReferencedAssemblies().Any(used => used.Name == nameof(Engine));

    /// <summary>Reads names only. Asking the assembly for its types would load them all, which takes long and fills memory.</summary>
    static unsafe List<Definition> DefinitionsIn(Assembly assembly)
    {
        List<Definition> definitions = [];
        if (!assembly.TryGetRawMetadata(out var start, out var length)) return definitions;

        var reader = new MetadataReader(start, length);
        foreach (var type in reader.TypeDefinitions)
        {
            var name = reader.GetString(reader.GetTypeDefinition(type).Name);
            if (!name.StartsWith('<')) definitions.Add(new(name, assembly.ManifestModule, MetadataTokens.GetToken(type)));
        }
        return definitions;
    }

    sealed record Definition(string Name, Module Module, int Token);
}
