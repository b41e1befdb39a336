namespace Engine;

/// <summary>Scenes are templates under "scenes/". One is loaded alone, others can be added to it.</summary>
public static class Scenes
{
    static readonly List<Node> roots = [];
    static readonly Dictionary<string, Node> loaded = [];
    static readonly HashSet<Node> kept = [];

    /// <summary>The root of the last scene loaded alone, and the nodes without parent that came since.</summary>
    public static IReadOnlyList<Node> Roots =>
        [.. roots.Where(root => !kept.Contains(root) && (root == single || !loaded.ContainsValue(root)))];

    static Node? single;

    internal static List<Node> All => roots;

    public static bool Exists(string name) => Bundle.Builtin.Names.Contains($"scenes/{name}".ToLowerInvariant());

    public static async Task<Node> LoadAsync(string name, bool add = false)
    {
        var template = await Bundle.Builtin.LoadAsync<Node>("scenes/" + name) ?? throw new ArgumentException($"No scene is named '{name}'");
        if (!add)
        {
            foreach (var old in roots.Where(root => !kept.Contains(root)).ToArray()) old.Destroy();
            loaded.Clear();
        }

        var root = template.Clone();
        root.Name = template.Name;
        if (!add) single = root;
        loaded[name] = root;
        return root;
    }

    /// <summary>Ends a scene and all in it. One that isn't loaded is no mistake.</summary>
    public static Task UnloadAsync(string name)
    {
        if (loaded.Remove(name, out var root)) root.Destroy();
        return Task.CompletedTask;
    }

    /// <summary>Takes a node out of its scene, so that it outlives the next one.</summary>
    public static void KeepAcrossScenes(this Node node)
    {
        if (node.Destroyed) return;

        node.SetParent(null, keepWorld: true);
        kept.Add(node);
    }

    internal static void Enter(Node node) => roots.Add(node);

    internal static void Leave(Node node)
    {
        roots.Remove(node);
        kept.Remove(node);
    }

    internal static void Clear()
    {
        foreach (var root in roots.ToArray()) root.Destroy();
        loaded.Clear();
        single = null;
    }
}
