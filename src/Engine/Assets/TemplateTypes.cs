namespace Engine;

using System.Reflection;

/// <summary>Finds the classes that XML assets name. Any assembly that uses the engine may have them.</summary>
static class TemplateTypes
{
    static readonly Dictionary<string, Type?> found = [];
    static ILookup<string, Type>? all;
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

            all ??= Candidates().ToLookup(type => type.Name);
            var same = all[name[(name.LastIndexOf('.') + 1)..]].Where(type => !name.Contains('.') || type.FullName == name).ToArray();
            if (same.Length > 1 && same.Count(type => type.IsSubclassOf(typeof(Thing))) == 1) same = [same.First(type => type.IsSubclassOf(typeof(Thing)))];
            return found[name] = same.Length == 1 ? same[0] : null;
        }
    }

    static bool UsesEngine(Assembly assembly) =>
        assembly == typeof(Thing).Assembly || assembly.GetReferencedAssemblies().Any(used => used.Name == nameof(Engine));

    static IEnumerable<Type> Candidates() => AppDomain.CurrentDomain.GetAssemblies()
        .Where(UsesEngine)
        .SelectMany(assembly => assembly.GetTypes())
        .Where(type => type is { IsClass: true, IsAbstract: false, IsGenericTypeDefinition: false } && !type.Name.StartsWith('<'));
}
