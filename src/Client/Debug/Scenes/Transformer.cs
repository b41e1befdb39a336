namespace Varnel.Ostrel.Develop;

/// <summary>Lets a <see cref="TransformerSurface"/> move and scale its node.</summary>
public sealed class Transformer : Component
{
    /// <summary>An avatar's body.</summary>
    public static readonly Rect Body = Around(new(0, 1.65f), new(2, 3));

    /// <summary>Where it can be touched, in the node's own space.</summary>
    public Rect Area { get; private set; }

    public static Rect Around(Vector2 center, Vector2 size) => Rect.Between(center - size / 2, center + size / 2);

    /// <summary>One that the node has already keeps its area.</summary>
    public static void TapScriptEnable(Node target, Rect area, bool enable = true)
    {
        if (target.Get<Transformer>() is not { } transformer)
        {
            transformer = target.Add<Transformer>();
            transformer.Area = area;
        }
        transformer.Enabled = enable;
    }

    public bool Covers(Vector3 world) => Enabled && Area.Contains(Node.ToLocal(world).Flat());
}
