/*
 * Sizes a box by adding the difference between the wanted size and its current Rect to Grow.
 */
namespace Varnel.Ostrel;

/// <summary>Sizes of bars, whatever their anchors.</summary>
static class GaugeSize
{
    public static void Resize(this Box box, Vector2 size) => box.Grow += size - box.Rect.Size;

    public static Tween<Vector2> TweenWidth(this Box box, float width, double seconds) =>
        box.TweenGrow(box.Grow with { X = box.Grow.X + width - box.Rect.Width }, seconds);
}
