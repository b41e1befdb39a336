namespace Engine;

/// <summary>A part of a texture, painted as one picture. Area: pixels from the texture's top left.</summary>
public sealed class Sprite(Texture texture, Rect area, Vector2 pivot) : Thing
{
    Dictionary<Recolor, Sprite>? colored;

    public Texture Texture { get; } = texture;
    public Rect Area { get; } = area;

    /// <summary>The point that lies on the node, from 0, 0 (bottom left) to 1, 1.</summary>
    public Vector2 Pivot { get; } = pivot;

    /// <summary>Pixels at the edges that keep their size when the picture is sliced.</summary>
    public Insets Border { get; init; }

    /// <summary>Pixels by which the picture reaches beyond the rectangle that it is made for, such as a shadow.</summary>
    public Insets Margin { get; init; }

    /// <summary>Pixels for one canvas unit; a hundred times as many for one world unit.</summary>
    public float Density { get; init; } = 1;

    /// <summary>How many pixels around the area are clear for certain. One is painted along, so that turned edges look smooth.</summary>
    internal float Clear { get; init; }

    /// <summary>
    /// Only for sprites that can be recoloured: red, green and blue say how much of the first, second and third colour a pixel takes, laid
    /// out like the texture, which is black there.
    /// </summary>
    public Texture? Weights { get; init; }

    /// <summary>The colours that the sprite has by itself.</summary>
    public Recolor Keys { get; init; }

    /// <summary>Set for a recoloured copy: where it lies.</summary>
    internal ColorPage? Page { get; init; }

    /// <summary>For a recoloured copy: the frame in which it was last painted.</summary>
    internal long Used { get; set; }

    /// <summary>The sprite alone as a file, without the others on its texture.</summary>
    public byte[] ToPng() => new Texture((int)Area.Width, (int)Area.Height, Read()).ToPng();

    /// <summary>Its own pixels with straight alpha.</summary>
    internal Rgba[] Read() => Texture.Gpu!.Read(Area);

    /// <summary>Destroyed, or its pixels are.</summary>
    internal bool Missing => Destroyed || Texture.Destroyed || Weights is { Destroyed: true };

    /// <summary>The pixels to paint, and the rectangle they fill when the area's own fills the given one.</summary>
    internal (Rect From, Rect To) Spread(Rect over)
    {
        if (Clear < 1) return (Area, over);

        float x = over.Width / Area.Width, y = over.Height / Area.Height;
        return (
            new(Area.X - 1, Area.Y - 1, Area.Width + 2, Area.Height + 2),
            new(over.X - x, over.Y - y, over.Width + 2 * x, over.Height + 2 * y));
    }

    /// <summary>The sprite as it is to be painted, in these colours. Equal ones share their pixels.</summary>
    internal Sprite In(in Recolor colors)
    {
        if (Weights is null) return this;

        colored ??= [];
        if (!colored.TryGetValue(colors, out var copy) || copy.Destroyed) colored[colors] = copy = ColorPage.Paint(this, colors);
        copy.Page!.Use(copy);
        return copy;
    }
}
