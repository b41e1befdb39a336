/*
 * Checks the XML sources of a bundle that already holds its other assets. Run gathers the sprite
 * names, hands each source to Faults together with two lookups into the bundle, and throws
 * everything found at once. Faults parses a source, then joins what Missing and SmallTexts report.
 */
using System.Globalization;
using System.Text;
using System.Xml;
using System.Xml.Linq;
using Engine;

namespace ContentBuilder.Bundles;

/// <summary>
/// Reads a bundle's XML sources before the game does: they must be whole, and the templates and sprites that they name must be there.
/// No text may be smaller than a player can read with ease.
/// </summary>
static class TemplateCheck
{
    const float LeastTextSize = 20;

    /// <summary>Players never see these.</summary>
    static readonly string[] foldersOfDevelopers = ["Debug", "showcase"];

    /// <summary>Their size is none of a text.</summary>
    static readonly string[] sized = ["Camera", "Particles"];

    /// <summary>
    /// The bundle must already hold its templates, pictures and sprite sheet, because names are
    /// looked up in it. Without a sheet only single pictures count as sprites.
    /// </summary>
    public static void Run(BundleWriter bundle, IEnumerable<string> sources)
    {
        var sprites = (bundle[SpriteSheet.Path] is { } sheet ? SpriteSheet.Read(Encoding.UTF8.GetString(sheet.Span))!.Sprites : [])
            .Select(sprite => sprite.Name).ToHashSet(StringComparer.OrdinalIgnoreCase);
        // Sources are read in parallel, so the order of the faults isn't fixed and the two lookups
        // run on several threads.
        var faults = sources.AsParallel().SelectMany(file => Faults(file, name => bundle[name + ".xml"] is not null,
            name => sprites.Contains(name) || bundle[name + ".png"] is not null || bundle[name + ".jpg"] is not null)).ToList();
        if (faults.Count > 0) throw new AggregateException(faults);
    }

    static IEnumerable<ContentException> Faults(string file, Func<string, bool> hasTemplate, Func<string, bool> hasSprite)
    {
        XDocument document;
        try
        {
            document = XDocument.Load(file, LoadOptions.SetLineInfo);
        }
        catch (XmlException e)
        {
            return [new(file, e.LineNumber, e.Message)];
        }
        // Only a source that parses gets here; a broken one yields its single syntax fault.
        return Missing(file, document, hasTemplate, hasSprite).Concat(SmallTexts(file, document));
    }

    /// <summary>
    /// Values with a colon are passed over. An empty sprite is allowed, an empty template on a Use
    /// is looked up like any other.
    /// </summary>
    static IEnumerable<ContentException> Missing(
        string file, XDocument document, Func<string, bool> hasTemplate, Func<string, bool> hasSprite) =>
        document.Descendants().Attributes()
            .Where(attribute => !attribute.Value.Contains(':') && attribute.Name.LocalName switch
            {
                "template" => attribute.Parent!.Name.LocalName == "Use" && !hasTemplate(attribute.Value),
                "sprite" => attribute.Value != "" && !hasSprite(attribute.Value),
                _ => false,
            })
            .Select(attribute =>
                new ContentException(file, ((IXmlLineInfo)attribute).LineNumber, $"there is no {attribute.Name} '{attribute.Value}'"));

    /// <summary>
    /// The last part of a dotted name decides, so "a.size" counts as "size". 19 is a fault; 20, 0
    /// and values that aren't numbers pass.
    /// </summary>
    static IEnumerable<ContentException> SmallTexts(string file, XDocument document) =>
        from attribute in document.Descendants().Where(element => !sized.Contains(element.Name.LocalName)).Attributes()
        where attribute.Name.LocalName.Split('.')[^1] is "size" or "leastSize"
        where float.TryParse(attribute.Value, CultureInfo.InvariantCulture, out var size) && size is > 0 and < LeastTextSize
        where !file.Split('/', '\\').Intersect(foldersOfDevelopers).Any()
        select new ContentException(
            file, ((IXmlLineInfo)attribute).LineNumber, $"{attribute} is hard to read: texts have at least {LeastTextSize}");
}
