/*
 * Loads an SVG file, derives changed drawings from it and renders them to bitmaps. Load parses and
 * repaints the source, and the constructor checks the view box that all rendering relies on. Draw
 * and DrawIcon work on a copy made by Scene, repaint it and pass it to Render. Over, Rearranged
 * and CloseUp build new drawings from copies, while SetDefault changes this one's root in place.
 */
using System.Globalization;
using System.Numerics;
using System.Xml;
using System.Xml.Linq;
using SkiaSharp;
using Svg.Skia;

namespace ContentBuilder.Drawings;

/// <summary>An SVG source. Its top-level groups can be drawn one by one.</summary>
public sealed class Drawing
{
    const string Ink = "#5A4636";

    static readonly XNamespace Svg = "http://www.w3.org/2000/svg";

    readonly XElement root;

    Drawing(string file, XElement root)
    {
        // File must be set before the numbers are read, because Fault puts it into its message.
        File = file;
        this.root = root;
        var box = Numbers(root, "viewBox", 4) ?? throw Fault(root, "a drawing needs a viewBox of four numbers");
        ViewBox = new SKRect(box[0], box[1], box[0] + box[2], box[1] + box[3]);
        // The bitmap's size follows from the view box, so an empty or huge one is refused here.
        if (ViewBox.Width is not (> 0 and <= 8192) || ViewBox.Height is not (> 0 and <= 8192))
            throw Fault(root, "the viewBox has no sensible size");
    }

    public string File { get; }
    public SKRect ViewBox { get; }

    public Vector2 Corner => new(ViewBox.Left, ViewBox.Top);

    /// <summary>
    /// Everything at the top that has a name, back to front. The hidden group "marks" holds places, the two others are for lists alone.
    /// </summary>
    public IEnumerable<XElement> Groups => root.Elements()
        .Where(element => element.Attribute("id") is { Value: not ("marks" or "laid-under" or "laid-over") }
            && element.Name.LocalName is "g" or "path" or "rect" or "circle" or "ellipse" or "use");

    public IEnumerable<XElement> Marks => root.Elements(Svg + "g").Where(group => (string?)group.Attribute("id") == "marks").Elements();

    /// <summary>The colour sets that a face part offers in place of the palette.</summary>
    public string[][] ColorSets => [.. (Data("colors")?.Split(',') ?? []).Select(set => set.Trim().Split(' '))];

    public string? Data(string name) => (string?)root.Attribute("data-" + name);

    /// <summary>
    /// A value already in the source wins; the given one only fills a gap.
    /// </summary>
    public void SetDefault(string name, string value) => root.SetAttributeValue("data-" + name, Data(name) ?? value);

    /// <param name="colors">Paints to replace before drawing, such as "#FF8E7F" by "#8CCBEA".</param>
    public static Drawing Load(string file, IReadOnlyDictionary<string, string>? colors = null)
    {
        XElement root;
        try
        {
            root = XDocument.Load(file, LoadOptions.SetLineInfo).Root!;
        }
        catch (XmlException e)
        {
            throw new ContentException(file, e.LineNumber, e.Message);
        }
        if (root.Name != Svg + "svg") throw new ContentException(file, 1, "no SVG drawing");

        if (colors is not null)
        {
            // A paint without a match gives a default pair, whose null value lets the paint stand.
            string Change(string paint) =>
                colors.FirstOrDefault(pair => pair.Key.Equals(paint, StringComparison.OrdinalIgnoreCase)).Value ?? paint;
            Repaint(root, Change);
            // The hair colours are a list in one attribute, which Repaint doesn't touch, so they
            // are changed word by word.
            if (root.Attribute("data-hair") is { } hair) hair.Value = string.Join(' ', hair.Value.Split(' ').Select(Change));
        }
        return new Drawing(file, root);
    }

    public ContentException Fault(XElement at, string fault) => new(File, ((IXmlLineInfo)at).LineNumber, fault);

    public float[]? Numbers(string data, int count) => Numbers(root, "data-" + data, count);

    /// <summary>
    /// Null means that the attribute is absent. One that is present must hold exactly the count of
    /// finite numbers, parted by spaces or commas: "0 0,10 20" makes four.
    /// </summary>
    public float[]? Numbers(XElement element, string attribute, int count)
    {
        if (element.Attribute(attribute) is not { } text) return null;

        var numbers = new float[count];
        var words = text.Value.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries);
        if (words.Length != count) throw Fault(element, $"{attribute} needs {count} numbers");
        for (var i = 0; i < count; i++)
        {
            if (!float.TryParse(words[i], CultureInfo.InvariantCulture, out numbers[i]) || !float.IsFinite(numbers[i]))
                throw Fault(element, $"{attribute} holds '{words[i]}', which is no number");
        }
        return numbers;
    }

    /// <summary>Draws one group, or everything, with the view box at the picture's edges.</summary>
    public Raster Draw(XElement? group, float density)
    {
        var scene = Scene(group);
        // Only a drawing with "data-trans" has key greys; in others the same greys are plain
        // paints.
        var keys = Data("trans") is null ? [] : KeyColors.In(scene);
        if (keys.Count == 0) return Render(scene, density);
        // Each key needs a colour channel of its own, and the weights have three.
        if (keys.Count > 3) throw Fault(group ?? root, $"one picture can take three key greys, this has {keys.Count}");

        // Copy before repainting, since both pictures start from the same greys. With #B3B3B3 and
        // #999999 as keys, the weights show them as pure red and pure green and all other hex
        // paints as black, while the picture itself shows the keys as black.
        var weights = new XElement(scene);
        Repaint(weights, paint => KeyColors.Channel(keys, paint));
        Repaint(scene, paint => KeyColors.Index(keys, paint) < 0 ? paint : "#000000");
        return Render(scene, density) with { Keys = keys, Weights = Render(weights, density).Pixels };
    }

    /// <summary>Draws everything that isn't hidden. Key greys get the drawing's first colour set, or else sample colours.</summary>
    /// <param name="ink">Factor for the width of the ink lines.</param>
    public Raster DrawIcon(float density, string[]? hair = null, float ink = 1)
    {
        var scene = Scene(null);
        // Ink is recognised by its colour, so its width is scaled before repainting can bring that
        // colour in elsewhere.
        if (ink != 1) ScaleInk(scene, ink);
        if (Data("trans") is not null)
        {
            hair ??= HairColors ?? ["#C08A5A", "#9A6A42"];
            var type = (int)(Numbers("type", 1)?[0] ?? 0);
            // Pairs the part's keys with its first colour set, up to the shorter of the two. For
            // type 2 the set's first colour replaces #000000 and its second #9C9C9C; keys left
            // over get sample colours.
            var own = KeyColors.OfFacePart(type).Zip(ColorSets.FirstOrDefault([])).ToDictionary(StringComparer.OrdinalIgnoreCase);
            Repaint(scene, paint => own.GetValueOrDefault(paint) ?? KeyColors.Sample(paint, type, hair));
        }
        return Render(scene, density);
    }

    /// <summary>This drawing over a group of another, seen through that group's "data-view". The groups named stay behind it.</summary>
    public Drawing Over(XElement backdrop, Func<string, bool> isBehind)
    {
        var scene = new XElement(root);
        // Without a "data-view" this removes the viewBox, and the constructor then reports the
        // fault.
        scene.SetAttributeValue("viewBox", (string?)backdrop.Attribute("data-view"));
        // Placed after the last group that matches, so whatever stands before that one is behind
        // the backdrop too. LINQ to XML copies an element that already has a parent, so the other
        // drawing keeps its group.
        if (scene.Elements().LastOrDefault(group => isBehind((string?)group.Attribute("id") ?? "")) is { } last)
            last.AddAfterSelf(backdrop);
        else scene.AddFirst(backdrop);
        return new Drawing(File, scene);
    }

    /// <summary>The drawing with its top elements in another order, or with others in their place. They may be changed.</summary>
    public Drawing Rearranged(Func<IReadOnlyList<XElement>, IEnumerable<XElement>> arrange)
    {
        var scene = new XElement(root);
        // The function gets copies of all top elements, "defs" included, and what it doesn't
        // return is gone. The root's attributes stay.
        scene.ReplaceNodes(arrange([.. scene.Elements()]).ToList());
        return new Drawing(File, scene);
    }

    /// <summary>
    /// The part that the root's "data-view" names, on a tile in the colour of its "data-ground". Without a view, all of it.
    /// </summary>
    public Drawing CloseUp()
    {
        // A view with a wrong count of numbers throws; only an absent one returns the drawing
        // itself.
        if (Numbers("view", 4) is not [var x, var y, var width, var height]) return this;

        var tile = new XElement(Svg + "rect", new XAttribute("x", x), new XAttribute("y", y), new XAttribute("width", width),
            new XAttribute("height", height), new XAttribute("rx", width / 10), new XAttribute("fill", Data("ground") ?? "none"));
        // The tile serves twice, as the clip's shape and as the ground below the drawing; a view
        // 200 wide gets corners of 20. The content ends up in a group without an id, so Groups is
        // empty for the result.
        var scene = new XElement(root.Name, root.Attributes(),
            new XElement(Svg + "clipPath", new XAttribute("id", "close-up"), new XElement(tile)),
            new XElement(Svg + "g", new XAttribute("clip-path", "url(#close-up)"), tile, root.Elements()));
        scene.SetAttributeValue("viewBox", Data("view"));
        return new Drawing(File, scene);
    }

    public string[]? HairColors => Data("hair")?.Split(' ');

    /// <summary>
    /// Always returns a copy, which callers may repaint freely. With a group, only that group and
    /// the top-level "defs" remain, so gradients and the like still resolve.
    /// </summary>
    XElement Scene(XElement? group)
    {
        var scene = new XElement(root);
        if (group is not null)
        {
            scene.Elements().Where(element => element.Name != Svg + "defs").Remove();
            var alone = new XElement(group);
            // A hidden group is shown when it is asked for by itself.
            alone.Attribute("display")?.Remove();
            // Rebuilds the group's ancestors without their other children, so that inherited
            // transforms and paints still apply.
            for (var around = group.Parent; around != root && around is not null; around = around.Parent)
                alone = new XElement(around.Name, around.Attributes(), alone);
            scene.Add(alone);
        }
        scene.SetAttributeValue("width", ViewBox.Width.ToString(CultureInfo.InvariantCulture));
        scene.SetAttributeValue("height", ViewBox.Height.ToString(CultureInfo.InvariantCulture));
        return scene;
    }

    Raster Render(XElement scene, float density)
    {
        using var svg = new SKSvg();
        using var reader = scene.CreateReader();
        if (svg.Load(reader) is not { } picture) throw Fault(scene, "the drawing can't be read");

        // Rounded up so that no edge is lost: 33.3 units at density 1.5 give 49.95, hence 50
        // pixels.
        int width = (int)MathF.Ceiling(ViewBox.Width * density), height = (int)MathF.Ceiling(ViewBox.Height * density);
        var pixels = new byte[width * height * 4];
        unsafe
        {
            // Skia draws straight into the array, which must stay pinned until the surface is
            // flushed and disposed.
            fixed (byte* first = pixels)
            {
                var info = new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
                using var surface = SKSurface.Create(info, (nint)first, info.RowBytes);
                surface.Canvas.Scale(density);
                surface.Canvas.DrawPicture(picture);
                surface.Flush();
            }
        }
        return new Raster(width, height, pixels);
    }

    /// <summary>Wide lines stay: they are the outlines of coloured lines on top of them.</summary>
    static void ScaleInk(XElement scene, float factor)
    {
        // Takes only shapes without children. The new width is set on the shape itself, so a
        // group's width stays as it is for others: at factor 1.5 an inherited 2 becomes 3, while 6
        // is left alone.
        var lines = scene.Descendants()
            .Where(shape => !shape.HasElements && Ink.Equals(Inherited(shape, "stroke"), StringComparison.OrdinalIgnoreCase))
            .Select(shape => (Shape: shape, Width: float.Parse(Inherited(shape, "stroke-width") ?? "1", CultureInfo.InvariantCulture)))
            .Where(line => line.Width <= 4).ToList();
        foreach (var (shape, width) in lines) shape.SetAttributeValue("stroke-width", width * factor);
    }

    /// <summary>
    /// The nearest value wins, starting with the shape itself. Only attributes are read, not
    /// "style".
    /// </summary>
    static string? Inherited(XElement shape, string attribute) =>
        shape.AncestorsAndSelf().Select(element => (string?)element.Attribute(attribute)).FirstOrDefault(value => value is not null);

    static void Repaint(XElement scene, Func<string, string> change)
    {
        foreach (var element in scene.DescendantsAndSelf())
        {
            foreach (var name in KeyColors.Paints)
            {
                // Values such as "none" or "url(#a)" don't start with "#" and stay.
                if (element.Attribute(name) is { } paint && paint.Value.StartsWith('#')) paint.Value = change(paint.Value);
            }
        }
    }
}
