using ContentBuilder.Drawings;

namespace ContentBuilder.Items;

/// <summary>
/// What hair, parts of the face and make-up are shown on in lists: each group of the drawing serves the types in its "data-for".
/// All else lies flat.
/// </summary>
sealed class Mannequin(string file, string rigFile)
{
    public const string File = "mannequin.svg";

    const string BackHair = "m_FuHR";

    readonly Lazy<Rig> rig = new(() => Rig.Load(rigFile));

    public IEnumerable<string> Sources => Path.Exists(file) ? [file] : [];

    /// <param name="drawings">An item's drawing, or those of a set from front to back.</param>
    public Drawing[] Wear(Drawing[] drawings)
    {
        var type = drawings[^1].Data("type");
        var backdrop = Sources.SelectMany(source => Drawing.Load(source).Groups)
            .FirstOrDefault(group => group.Attribute("data-for")?.Value.Split(' ').Contains(type) == true);
        if (backdrop is null) return Array.ConvertAll(drawings, drawing => FlatLay.Of(drawing, rig));

        return [.. drawings[..^1], drawings[^1].Over(backdrop, group => group.StartsWith(BackHair, StringComparison.Ordinal))];
    }
}
