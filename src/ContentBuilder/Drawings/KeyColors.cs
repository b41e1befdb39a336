using System.Xml.Linq;
using Engine;

namespace ContentBuilder.Drawings;

/// <summary>The greys that stand for the player's own colours.</summary>
static class KeyColors
{
    public static readonly string[] Paints = ["fill", "stroke", "stop-color"];

    /// <summary>Skin, brows, mouths and cheeks; then hair; then eyes.</summary>
    static readonly string[] All = ["#E6E6E6", "#B3B3B3", "#999999", "#CCCCCC", "#BBBBBB", "#202020", "#9C9C9C", "#000000"];

    /// <summary>Full red, green and blue: what a pixel shows of them are the weights.</summary>
    static readonly string[] Channels = ["#FF0000", "#00FF00", "#0000FF"];

    public static IReadOnlyList<Rgba> In(XElement scene)
    {
        var used = scene.DescendantsAndSelf()
            .SelectMany(element => Paints.Select(name => (string?)element.Attribute(name)))
            .ToHashSet(StringComparer.OrdinalIgnoreCase);
        return [.. All.Where(used.Contains).Select(Parse)];
    }

    public static int Index(IReadOnlyList<Rgba> keys, string paint)
    {
        for (var i = 0; i < keys.Count; i++)
        {
            if (Parse(paint) == keys[i]) return i;
        }
        return -1;
    }

    public static string Channel(IReadOnlyList<Rgba> keys, string paint) => Index(keys, paint) is >= 0 and var i ? Channels[i] : "#000000";

    static Rgba Parse(string paint) => Color.TryParse(paint, out var color) ? (Rgba)color : default;
}
