namespace Engine;

/// <summary>Finds the classes that XML assets name. Any assembly that uses the engine may have them.</summary>
static class TemplateTypes
{
    static readonly Dictionary<string, Type?> found = [];
    static ILookup<string, Type>? all;

    static TemplateTypes() => AppDomain.CurrentDomain.AssemblyLoad += static (_, _) =>
    {
        lock (found)
        {
            found.Clear();
            all = null;
        }
    };

    /// <summary>By its plain name, or with its namespace where two share one. Null if there is none, or more than one.</summary>
    public static Type? Find(string name)
    {
        lock (found)
        {
            if (found.TryGetValue(name, out var type)) return type;

            all ??= Candidates().ToLookup(type => type.Name);
            var same = all[name[(name.LastIndexOf('.') + 1)..]].Where(type => !name.Contains('.') || type.FullName == name).ToArray();
            if (same.Length > 1 && same.Count(type => type.IsSubclassOf(typeof(Thing))) == 1) same = [same.First(type => type.IsSubclassOf(typeof(Thing)))];
            return found[name] = same.Length == 1 ? same[0] : null;
        }
    }

    static IEnumerable<Type> Candidates()
    {
        var engine = typeof(TemplateTypes).Assembly;
        return AppDomain.CurrentDomain.GetAssemblies()
            .Where(assembly => assembly == engine || assembly.GetReferencedAssemblies().Any(used => used.Name == engine.GetName().Name))
            .SelectMany(assembly => assembly.GetTypes())
            .Where(type => type is { IsClass: true, IsAbstract: false, IsGenericTypeDefinition: false } && !type.Name.StartsWith('<'));
    }
}
