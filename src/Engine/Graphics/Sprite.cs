namespace Engine;

/// <summary>A part of a texture, painted as one picture. Area: pixels from the texture's top left.</summary>
public sealed class Sprite : Thing
{
    public Sprite(Texture texture, Rect area, Vector2 pivot)
    {
        Texture = texture;
        Area = area;
        Pivot = pivot;
    }

    public Texture Texture { get; }
    public Rect Area { get; }

    /// <summary>The point that lies on the node, from 0, 0 (bottom left) to 1, 1.</summary>
    public Vector2 Pivot { get; }

    /// <summary>Pixels at the edges that keep their size when the picture is sliced.</summary>
    public Insets Border { get; init; }

    /// <summary>Pixels for one canvas unit; a hundred times as many for one world unit.</summary>
    public float Density { get; init; } = 1;

    /// <summary>How far each pixel shows the key colours, one in each of red, green and blue; laid out like the texture itself. Only for sprites that can be recoloured.</summary>
    public Texture? Weights { get; init; }

    /// <summary>The colours that the texture shows where the weights are full.</summary>
    public Recolor Keys { get; init; }
}
