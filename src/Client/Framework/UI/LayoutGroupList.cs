/*
 * Chains the places, each beginning where the one before ends plus the spacing.
 */
namespace Corvel.UI;

/// <summary>One element after another, down or to the right.</summary>
public sealed class LayoutGroupList : LayoutGroup
{
    protected override void OnInitialize(Vector2 viewSize, Vector2 elementSize) { }

    protected override void SetLocalPosition(Span<Rect> places, int from)
    {
        float x = Padding.Left, y = -Padding.Top;
        // Begins one element early to read where the unchanged predecessor ends, without moving
        // it.
        for (var i = Math.Max(0, from - 1); i < places.Length; i++)
        {
            if (i >= from) places[i] = places[i] with { X = x, Y = y };
            if (Axis == 0) x = places[i].X + places[i].Width + Spacing;
            else y = places[i].Y - places[i].Height - Spacing;
        }
    }
}
