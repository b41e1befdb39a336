namespace Engine;

using SkiaSharp;

/// <summary>Texts that belong to no label: shown in the box whose id they carry, or made into pictures.</summary>
public static class TextViews
{
    static readonly Dictionary<int, TextView> views = [];

    /// <summary>Shows a text in the box of that id, in place of the one before.</summary>
    public static void Show(int id, string text, TextStyle style)
    {
        if (!views.TryGetValue(id, out var view) || view.Live() == null)
        {
            if (Find(id, Scenes.All) is not Box box) return;

            // The copy of a box that showed a text has its view already.
            views[id] = view = box.Get<TextView>() ?? box.Add<TextView>();
        }
        view.Show(text, style);
    }

    public static void Remove(int id)
    {
        if (views.Remove(id, out var view)) view.Destroy();
    }

    /// <summary>Shows a picture wherever a text with icons holds the tag.</summary>
    public static void AddIcon(string tag, byte[] picture) => TextIcons.Add(tag, picture);

    public static void ClearIcons() => TextIcons.Clear();

    /// <summary>The text painted on its background, as a JPEG of that quality from 0 to 100, or as a PNG if it is below 0.</summary>
    public static byte[] ToImage(string text, TextStyle style, Vector2 size, int quality)
    {
        int width = (int)MathF.Ceiling(size.X), height = (int)MathF.Ceiling(size.Y);
        if (width <= 0 || height <= 0) return [];

        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        var back = style.Background;
        surface.Canvas.Clear(new SKColorF(back.R, back.G, back.B, back.A));
        var layout = TextLayout.Of(text, style, size);
        var corner = layout.CornerIn(new(0, -size.Y, size.X, size.Y), style.Align);
        surface.Canvas.Translate(corner.X, -corner.Y);
        layout.Paint(surface.Canvas, style.Color);
        using var picture = surface.Snapshot();
        using var file = picture.Encode(quality < 0 ? SKEncodedImageFormat.Png : SKEncodedImageFormat.Jpeg, Math.Max(quality, 0));
        return file.ToArray();
    }

    static Node? Find(int id, IReadOnlyList<Node> nodes)
    {
        foreach (var node in nodes)
        {
            if (node.Id == id) return node;
            if (Find(id, node.OwnChildren) is { } below) return below;
        }
        return null;
    }
}
