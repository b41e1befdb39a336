namespace Engine;

/// <summary>A component that paints.</summary>
public abstract class Drawable : Component
{
    [FromTemplate] public Color Color { get; set; } = Color.White;
    [FromTemplate] public Material? Material { get; set; }
    [FromTemplate] public string SortLayer { get; set; } = "";
    [FromTemplate] public int Order { get; set; }

    /// <summary>Whether touches hit it. What is painted behind then stays untouched.</summary>
    [FromTemplate] public bool Hits { get; set; }

    /// <summary>Paints where the node's own space leads to. Groups above have made it fainter by <paramref name="alpha"/>.</summary>
    internal abstract void Paint(IPainter painter, in Matrix3x2 at, float alpha);

    private protected Look Look(float alpha) => new(Color with { A = Color.A * alpha }, Material);
}
