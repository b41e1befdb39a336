namespace Engine;

/// <summary>A component that can be seen.</summary>
public abstract class Drawable : Component, IPainted
{
    /// <summary>Multiplies what is painted; changing it costs nothing.</summary>
    [FromTemplate] public Color Color { get; set; } = Color.White;
    [FromTemplate] public Material? Material { get; set; }

    /// <summary>Layers listed first lie behind. An unknown name counts as "".</summary>
    [FromTemplate] public string SortLayer { get; set; } = "";
    [FromTemplate] public int Order { get; set; }

    /// <summary>Whether taps find it.</summary>
    [FromTemplate] public bool Hits { get; set; }

    /// <summary>A widget's colour over the drawable's own.</summary>
    internal Color Tint { get; set; } = Color.White;

    /// <summary>Where it stands in the world.</summary>
    internal virtual Space Place => Node.World;

    /// <summary>What it may paint, in its own space. Canvases leave out what lies outside their masks.</summary>
    internal virtual Rect Reach => Node is Box box ? box.Rect : default;

    /// <summary>Paints with the transform <paramref name="at"/>. <paramref name="alpha"/> is the opacity of the groups above it.</summary>
    internal abstract void Paint(IPainter painter, in Matrix3x2 at, float alpha);

    Space IPainted.Place => Place;

    void IPainted.Paint(IPainter painter, in Matrix3x2 at, float alpha) => Paint(painter, at, alpha);

    private protected Look Look(float alpha, int blendType = 0) =>
        new(Color.Fade(Color.A * alpha) * Tint * GlobalLight.Falling, Material, blendType);
}
