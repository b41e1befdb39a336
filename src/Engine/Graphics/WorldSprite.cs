/*
 * Draws a sprite about its pivot, mirrored if asked. Reach and Paint both measure it through
 * AreaOf, so bounds and picture agree.
 */
namespace Engine;

/// <summary>A picture in the world, at its node's place and depth.</summary>
public sealed class WorldSprite : Drawable
{
    [FromTemplate] public Sprite? Sprite { get; set; }
    [FromTemplate] public bool FlipX { get; set; }

    internal override Rect Reach => AreaOf(Sprite).Transform(Matrix3x2.CreateScale(FlipX ? -1 : 1, 1));

    internal override void Paint(IPainter painter, in Matrix3x2 at, float alpha)
    {
        // The mirror stands first in the product, so it flips about the pivot before the node's
        // placement applies.
        if (Sprite is { Missing: false } sprite)
            Paint(painter, FlipX ? Matrix3x2.CreateScale(-1, 1) * at : at, sprite.In(default), Look(alpha));
    }

    /// <summary>A sprite with its pivot at 0, in world units.</summary>
    internal static void Paint(IPainter painter, in Matrix3x2 at, Sprite sprite, in Look look)
    {
        var (from, to) = sprite.Spread(AreaOf(sprite));
        painter.Whole(at, sprite.Texture, from, to, look);
    }

    internal static Rect AreaOf(Sprite? sprite)
    {
        if (sprite is not { Missing: false }) return default;

        // An area 200 wide at density 2 gives 200 / (100 * 2) = 1 unit; pivot 0.5 then puts its
        // left edge at -0.5.
        var size = sprite.Area.Size / (100 * sprite.Density);
        var corner = -sprite.Pivot * size;
        return new(corner.X, corner.Y, size.X, size.Y);
    }
}
