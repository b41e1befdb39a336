namespace Engine;

/// <summary>The layers of painting from back to front, as the settings list them.</summary>
static class SortLayers
{
    static readonly Dictionary<string, int> places = [];

    public static void Set(IEnumerable<string> names)
    {
        places.Clear();
        foreach (var name in names) places.TryAdd(name, places.Count);
    }

    public static int Of(string name) =>
        places.TryGetValue(name, out var place) || name != "" && places.TryGetValue("", out place) ? place : 0;
}
