namespace Engine;

/// <summary>The colours that templates call by name.</summary>
static class Palette
{
    static readonly Dictionary<string, Color> colors =
        new(StringComparer.OrdinalIgnoreCase) { ["white"] = Color.White, ["black"] = Color.Black, ["none"] = Color.None };

    public static void Set(string name, Color color) => colors[name] = color;

    public static bool TryFind(string name, out Color color) => colors.TryGetValue(name, out color);
}
