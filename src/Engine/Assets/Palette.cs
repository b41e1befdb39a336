namespace Engine;

/// <summary>The colours that templates, texts and code call by name.</summary>
public static class Palette
{
    static readonly Dictionary<string, Color> colors =
        new(StringComparer.OrdinalIgnoreCase) { ["white"] = Color.White, ["black"] = Color.Black, ["none"] = Color.None };

    static readonly Dictionary<string, Color>.AlternateLookup<ReadOnlySpan<char>> found = colors.GetAlternateLookup<ReadOnlySpan<char>>();

    /// <summary>White where nothing has that name.</summary>
    public static Color Of(string name) => TryFind(name, out var color) ? color : Color.White;

    internal static void Set(string name, Color color) => colors[name] = color;

    internal static bool TryFind(ReadOnlySpan<char> name, out Color color) => found.TryGetValue(name, out color);
}
