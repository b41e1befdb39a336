/*
 * Compiles a drawing of plain paths into the bytes of a ZQF file. For each group, ToZqf collects
 * coloured triangles through Contours, stores them as a symbol and builds a layer whose frames
 * come from the group's keys; the clip that holds the layers is added last. Contours turns fills
 * and strokes alike into areas, which Contour cuts up through Outlines and Triangulation. Input
 * that can't be represented throws a fault that names the element or group, so no partial file is
 * returned.
 */
namespace ContentBuilder.Vectors;

using System.Globalization;
using System.Numerics;
using System.Xml.Linq;
using ContentBuilder.Drawings;
using Engine;
using SkiaSharp;

/// <summary>Makes a ZQF file of a drawing: each top-level group becomes a symbol, which a layer of "left_down" moves.</summary>
sealed class VectorArt(Drawing art)
{
    const string MainSymbol = "left_down";

    public byte[] ToZqf()
    {
        var file = new ZqfWriter();
        var layers = new List<ZqfWriter.Layer>();
        foreach (var group in art.Groups)
        {
            var name = group.Attribute("id")!.Value;
            var pivot = art.Numbers(group, "data-pivot", 2) is [var x, var y] ? new Vector2(x, y) : default;
            var contours = group.DescendantsAndSelf().Where(element => element.Name.LocalName != "g").SelectMany(Contours).ToArray();
            if (contours.Length == 0) throw art.Fault(group, $"'{name}' draws nothing");

            // The symbol has its pivot at the origin, and the layer's Position moves it back. With
            // a pivot of (10, 20) the point (12, 20) is stored at (2, 0) and rests at (12, 20)
            // again.
            var shape = new ZqfWriter.Drawn(contours) { Position = -pivot };
            file.AddClip(name, 0, new ZqfWriter.Layer(name, new ZqfWriter.Frame(0, Tweens: false, shape)));
            layers.Add(new(name, Frames(group, new(name) { Position = pivot, Bounds = Around(contours) })));
        }

        // The player puts the first layer of an animated symbol in front, but the last of a still one.
        if (layers.Any(layer => layer.Frames.Length > 1)) layers.Reverse();
        // The clip lasts until the latest of the layers' final keys, so keys have to be written in
        // order of time. A drawing without groups gets a length of 0.
        return file.AddClip(MainSymbol, layers.Select(layer => layer.Frames[^1].Time).DefaultIfEmpty().Max(), [.. layers]).ToArray();
    }

    /// <summary>A key is "seconds x y degrees scale alpha", counted from the place at rest. What is left out at its end rests.</summary>
    ZqfWriter.Frame[] Frames(XElement group, ZqfWriter.Instance rest) =>
    [
        .. (group.Attribute("data-keys")?.Value ?? "0").Split(',').Select(text =>
        {
            // These defaults are the pose at rest. "0.5 10 -4" means 10 right and 4 back from rest
            // in y at 500 ms, with no turn and full scale and alpha; a group without keys gets one
            // such frame at 0.
            float[] key = [0, 0, 0, 0, 1, 1];
            var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            for (var i = 0; i < words.Length; i++)
                if (i >= key.Length || !float.TryParse(words[i], CultureInfo.InvariantCulture, out key[i]))
                    throw art.Fault(group, $"the key '{text.Trim()}' isn't up to six numbers");

            var place = rest.Position + new Vector2(key[1], key[2]);
            var moved = rest with { Position = place, Angle = key[3], Scale = new(key[4]), Alpha = key[5] };
            return new ZqfWriter.Frame((uint)MathF.Round(key[0] * 1000), Tweens: true, moved);
        }),
    ];

    IEnumerable<ZqfWriter.Contour> Contours(XElement element)
    {
        // Coordinates are read as they stand in the path, so a transform or clip on any element
        // around it would be lost without this check.
        if (element.Name.LocalName != "path"
            || element.AncestorsAndSelf().Attributes().Any(each => each.Name.LocalName is "transform" or "clip-path"))
            throw art.Fault(element, "vector art is made of paths, without transforms or clips");

        using var path = SKPath.ParseSvgPathData(element.Attribute("d")?.Value ?? "") ?? throw art.Fault(element, "the path can't be read");
        if (Paint(element, "fill") is { } fill) yield return Contour(element, path, fill);
        if (Paint(element, "stroke") is not { } ink) yield break;

        using var pen = new SKPaint
        {
            Style = SKPaintStyle.Stroke,
            StrokeWidth = Number(element, "stroke-width"),
            StrokeCap = SKStrokeCap.Round,
            StrokeJoin = SKStrokeJoin.Round,
        };
        // The stroke becomes an outline to fill, so it takes the same way as a fill. It is yielded
        // after the fill of its path.
        using var line = pen.GetFillPath(path, resScale: 4);
        yield return Contour(element, line, ink);
    }

    ZqfWriter.Contour Contour(XElement element, SKPath area, Rgba color)
    {
        if (Triangulation.Of(Outlines.Of(area)) is not { Count: > 0 } corners)
            throw art.Fault(element, "the path can't be cut into triangles");

        // Triangles repeat their shared corners exactly, so equal points can be merged: a square's
        // two triangles give six indices into four points.
        Vector2[] points = [.. corners.Distinct()];
        return new(color, points, [.. corners.Select(corner => Array.IndexOf(points, corner))]);
    }

    /// <summary>
    /// A missing attribute paints nothing, like "none". Only the nearest opacity counts: 0.5 on a
    /// path within a group of 0.5 stays 0.5.
    /// </summary>
    Rgba? Paint(XElement element, string attribute) => Holder(element, attribute)?.Attribute(attribute)!.Value switch
    {
        null or "none" => null,
        var text when Color.TryParse(text, out var color) => (Rgba)color.Fade(color.A * Number(element, "opacity")),
        var text => throw art.Fault(element, $"'{text}' is no plain colour"),
    };

    /// <summary>
    /// Without the attribute on the element or around it, width and opacity are 1.
    /// </summary>
    float Number(XElement element, string attribute) =>
        Holder(element, attribute) is { } holder ? art.Numbers(holder, attribute, 1)![0] : 1;

    /// <summary>Attributes are inherited from the groups around an element.</summary>
    static XElement? Holder(XElement element, string attribute) =>
        element.AncestorsAndSelf().FirstOrDefault(around => around.Attribute(attribute) != null);

    static Rect Around(ZqfWriter.Contour[] contours)
    {
        // Aggregate needs at least one point; ToZqf has refused groups without contours, and
        // Contour refuses empty ones.
        var points = contours.SelectMany(contour => contour.Points).ToList();
        return Rect.Between(points.Aggregate(Vector2.Min), points.Aggregate(Vector2.Max));
    }
}
