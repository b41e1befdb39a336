/*
 * Carries colour down the tree of placed items: an instance mixes its transform towards the next
 * key frame's and puts it below its parent's, and a solid contour applies the result to its fill.
 */
namespace Varnel.Ostrel.Avatar.Zqf;

/// <summary>A colour transform: colours are multiplied by the ratio, then the amount is added.</summary>
public readonly record struct ZqfColor(Color Ratio, Rgba Amount)
{
    public static readonly ZqfColor Unchanged = new(Color.White, default);

    /// <summary>
    /// The amount alone can make an item show: ratio alpha 0 with amount alpha 51 gives 0.2.
    /// </summary>
    public bool ShowsAnything => Ratio.A + Amount.A / 255f > 0;

    public ZqfColor Below(in ZqfColor above) => new(Ratio * above.Ratio, ZqfObjectDef.AddColor32(Amount, above.Amount));

    public ZqfColor Towards(in ZqfColor next, float t) =>
        new(Color.Mix(Ratio, next.Ratio, t), ZqfObjectDef.LerpColor32(Amount, next.Amount, t));

    public Color Apply(in Color color)
    {
        Color scaled = color * Ratio, added = Amount;
        return new(Unit(scaled.R + added.R), Unit(scaled.G + added.G), Unit(scaled.B + added.B), Unit(scaled.A + added.A));
    }

    static float Unit(float part) => Math.Clamp(part, 0, 1);
}
