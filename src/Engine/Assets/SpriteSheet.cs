namespace Engine;

using System.Globalization;
using System.Xml.Linq;

/// <summary>
/// The pictures of a bundle. Its asset "sprites.xml" lists the pages (PNG files, each with a second one of weights if its sprites can be
/// recoloured) and where on them each sprite lies; all lengths are pixels.
/// </summary>
public sealed record SpriteSheet(IReadOnlyList<SpriteSheet.Page> Pages, IReadOnlyList<SpriteSheet.Entry> Sprites)
{
    public const string Path = "sprites.xml";

    /// <summary>
    /// Weights: red, green and blue say how much of a sprite's first, second and third key colour a pixel takes, alpha multiplied in.
    /// </summary>
    public sealed record Page(string File, string? Weights);

    /// <param name="Area">From the page's top left corner.</param>
    /// <param name="Pivot">From the area's bottom left corner, 1 being its width or height; trimming may bring it outside.</param>
    /// <param name="Border">The parts that a sliced picture never stretches, from the area's edges.</param>
    /// <param name="Margin">
    /// How far the picture reaches beyond the rectangle it is made for (rim, shadow); negative where empty edges were trimmed.
    /// </param>
    /// <param name="Keys">
    /// The greys that weights stand for. They are black in the page: without other colours, add the greys themselves.
    /// </param>
    public sealed record Entry(
        string Name, int Page, Rect Area, Vector2 Pivot, Insets Border, Insets Margin, float Density, IReadOnlyList<Rgba> Keys);

    public string Write() => new XElement("Sprites",
        Pages.Select(page => new XElement("page", new XAttribute("file", page.File),
            page.Weights is { } weights ? new XAttribute("weights", weights) : null)),
        Sprites.Select(sprite => new XElement("sprite",
            new XAttribute("name", sprite.Name),
            new XAttribute("page", sprite.Page),
            new XAttribute("area", Text(sprite.Area.X, sprite.Area.Y, sprite.Area.Width, sprite.Area.Height)),
            new XAttribute("pivot", Text(sprite.Pivot.X, sprite.Pivot.Y)),
            Sides("border", sprite.Border),
            Sides("margin", sprite.Margin),
            sprite.Density == 1 ? null : new XAttribute("density", Text(sprite.Density)),
            sprite.Keys.Count == 0
                ? null
                : new XAttribute("keys", string.Join(' ', sprite.Keys.Select(key => $"#{key.R:X2}{key.G:X2}{key.B:X2}"))))))
        .ToString();

    /// <summary>Null if the text is no sheet, a sprite lies on no page, or two have one name.</summary>
    public static SpriteSheet? Read(string text)
    {
        try
        {
            var root = XElement.Parse(text);
            var pages = root.Elements("page").Select(page => new Page(Value(page, "file"), page.Attribute("weights")?.Value)).ToList();
            var sprites = new List<Entry>();
            foreach (var sprite in root.Elements("sprite"))
            {
                float[] area = Numbers(sprite, "area", 4), pivot = Numbers(sprite, "pivot", 2);
                var page = int.Parse(Value(sprite, "page"), CultureInfo.InvariantCulture);
                if (page < 0 || page >= pages.Count) return null;
                sprites.Add(new(Value(sprite, "name"), page, new(area[0], area[1], area[2], area[3]), new(pivot[0], pivot[1]),
                    Sides(sprite, "border"), Sides(sprite, "margin"), Numbers(sprite, "density", 1, 1)[0], Keys(sprite)));
            }
            return sprites.DistinctBy(sprite => sprite.Name, StringComparer.OrdinalIgnoreCase).Count() == sprites.Count
                ? new(pages, sprites)
                : null;
        }
        catch (Exception e) when (e is System.Xml.XmlException or FormatException or OverflowException)
        {
            return null;
        }
    }

    static string Value(XElement element, string name) => element.Attribute(name)?.Value ?? throw new FormatException(name);

    static string Text(params ReadOnlySpan<float> numbers)
    {
        var words = new string[numbers.Length];
        for (var i = 0; i < words.Length; i++) words[i] = numbers[i].ToString("0.#####", CultureInfo.InvariantCulture);
        return string.Join(' ', words);
    }

    static XAttribute? Sides(string name, in Insets sides) =>
        sides == default ? null : new XAttribute(name, Text(sides.Left, sides.Top, sides.Right, sides.Bottom));

    static Insets Sides(XElement sprite, string name)
    {
        var sides = Numbers(sprite, name, 4, 0);
        return new(sides[0], sides[1], sides[2], sides[3]);
    }

    static float[] Numbers(XElement sprite, string name, int count, float? otherwise = null)
    {
        if (sprite.Attribute(name) is not { } attribute)
            return otherwise is { } value ? [.. Enumerable.Repeat(value, count)] : throw new FormatException(name);

        var numbers = attribute.Value.Split(' ').Select(word => float.Parse(word, CultureInfo.InvariantCulture)).ToArray();
        return numbers.Length == count ? numbers : throw new FormatException(name);
    }

    static Rgba[] Keys(XElement sprite) => sprite.Attribute("keys") is { } keys
        ? [.. keys.Value.Split(' ').Select(word => Color.TryParse(word, out var color) ? (Rgba)color : throw new FormatException(word))]
        : [];
}
