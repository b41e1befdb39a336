using System.Xml.Linq;
using Engine;

namespace ContentBuilder.Drawings;

/// <summary>The greys that stand for the player's own colours.</summary>
static class KeyColors
{
    public static readonly string[] Paints = ["fill", "stroke", "stop-color"];

    /// <summary>Skin, brows, mouths and cheeks; then hair; then eyes.</summary>
    static readonly string[] all = ["#E6E6E6", "#B3B3B3", "#999999", "#CCCCCC", "#BBBBBB", "#202020", "#9C9C9C", "#000000"];

    /// <summary>Full red, green and blue: what a pixel shows of them are the weights.</summary>
    static readonly string[] channels = ["#FF0000", "#00FF00", "#0000FF"];

    public static IReadOnlyList<Rgba> In(XElement scene)
    {
        var used = scene.DescendantsAndSelf()
            .SelectMany(element => Paints.Select(name => (string?)element.Attribute(name)))
            .ToHashSet(StringComparer.OrdinalIgnoreCase);
        return [.. all.Where(used.Contains).Select(Parse)];
    }

    public static int Index(IReadOnlyList<Rgba> keys, string paint)
    {
        for (var i = 0; i < keys.Count; i++)
        {
            if (Parse(paint) == keys[i]) return i;
        }
        return -1;
    }

    public static string Channel(IReadOnlyList<Rgba> keys, string paint) => Index(keys, paint) is >= 0 and var i ? channels[i] : "#000000";

    /// <summary>The keys that a face part's own colour set replaces, in the set's order.</summary>
    public static string[] OfFacePart(int type) => type switch
    {
        1 => ["#E6E6E6", "#B3B3B3", "#999999"],
        2 => ["#000000", "#9C9C9C"],
        3 => ["#B3B3B3"],
        5 => ["#B3B3B3", "#999999"],
        6 => ["#999999"],
        _ => [],
    };

    /// <summary>What a key looks like in lists, where no player's colours are at hand.</summary>
    public static string Sample(string paint, int type, string[] hair) => (type, paint.ToUpperInvariant()) switch
    {
        (_, "#CCCCCC") => hair[0],
        (_, "#BBBBBB") => hair[1],
        (2, "#000000") => "#5B3A2C",
        (2, "#9C9C9C") => "#B07C55",
        (3, "#B3B3B3") => "#7A5340",
        (5, "#B3B3B3") => "#8A3F3A",
        (5, "#999999") => "#E4695E",
        (6, "#999999") => "#FFB3B3",
        (_, "#E6E6E6") => "#FFEBDD",
        (_, "#B3B3B3") => "#F5CDBB",
        (_, "#999999") => "#E0A894",
        _ => paint,
    };

    static Rgba Parse(string paint) => Color.TryParse(paint, out var color) ? (Rgba)color : default;
}
