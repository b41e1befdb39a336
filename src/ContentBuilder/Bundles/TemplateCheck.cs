using System.Text;
using System.Xml;
using System.Xml.Linq;
using Engine;

namespace ContentBuilder.Bundles;

/// <summary>
/// Reads a bundle's XML sources before the game does: they must be whole, and the templates and sprites that they name must be there.
/// </summary>
static class TemplateCheck
{
    public static void Run(BundleWriter bundle, IEnumerable<string> sources)
    {
        var sprites = (bundle[SpriteSheet.Path] is { } sheet ? SpriteSheet.Read(Encoding.UTF8.GetString(sheet.Span))!.Sprites : [])
            .Select(sprite => sprite.Name).ToHashSet(StringComparer.OrdinalIgnoreCase);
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
        return document.Descendants().Attributes()
            .Where(attribute => !attribute.Value.Contains(':') && attribute.Name.LocalName switch
            {
                "template" => attribute.Parent!.Name.LocalName == "Use" && !hasTemplate(attribute.Value),
                "sprite" => attribute.Value != "" && !hasSprite(attribute.Value),
                _ => false,
            })
            .Select(attribute =>
                new ContentException(file, ((IXmlLineInfo)attribute).LineNumber, $"there is no {attribute.Name} '{attribute.Value}'"));
    }
}
