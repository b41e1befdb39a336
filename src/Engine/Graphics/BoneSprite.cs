namespace Engine;

/// <summary>
/// A picture that stands where its bone stands: its node's own place is read as seen from the bone, whatever lies above the node.
/// </summary>
public sealed class BoneSprite : Drawable
{
    [FromTemplate] public Sprite? Sprite { get; set; }
    [FromTemplate] public Node Bone { get; set; } = null!;
    [FromTemplate] public Recolor Recolor { get; set; }

    /// <summary>0 normal, 1 adds light, 2 fades.</summary>
    [FromTemplate] public int BlendType { get; set; }

    /// <summary>The upright rectangle around the picture, in the world.</summary>
    public Rect WorldBounds => Reach.Transform(Place.Flat);

    /// <summary>Paints one of the sprite's key colours in another. A key that the sprite doesn't have changes nothing.</summary>
    public void Replace(in Color key, in Color color)
    {
        if (Sprite is not { Keys: var keys }) return;

        Rgba from = (Rgba)key, to = (Rgba)color;
        if (keys.First == from) Recolor = Recolor with { First = to };
        else if (keys.Second == from) Recolor = Recolor with { Second = to };
        else if (keys.Third == from) Recolor = Recolor with { Third = to };
    }

    internal override Space Place
    {
        get
        {
            if (Bone is not { Destroyed: false }) return base.Place;

            var (x, y, z) = Node.Local;
            return new(Bone.World, new Space(x, y, z, Node.Scale, Node.Rotation));
        }
    }

    internal override Rect Reach => WorldSprite.AreaOf(Sprite);

    internal override void Paint(IPainter painter, in Matrix3x2 at, float alpha)
    {
        if (Sprite is { Missing: false } sprite && Bone is { Destroyed: false })
            WorldSprite.Paint(painter, at, sprite.In(Recolor), Look(alpha, BlendType));
    }
}
