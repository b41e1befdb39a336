/*
 * Sets anchors, pivot and size of a box in one call. The stretch methods differ only in the values
 * that they hand to SetStretch, with anchors as fractions of the parent, counted from its bottom
 * left. SetAlignment instead puts both anchors and the pivot on one point.
 */
namespace Corvel.UI;

/// <summary>Stretches boxes along their parents and holds them at nine points.</summary>
public static class RectTransformExtension
{
    public static void Stretch(this Box rect) => rect.SetStretch(new(0, 0), new(1, 1), new(0.5f, 0.5f), default);

    public static void TopStretch(this Box rect, float height) => rect.TopStretch(new(0.5f, 1), height);

    /// <summary>
    /// The pivot's height decides where the box hangs: at 1 it lies below the parent's top edge, at
    /// 0.5 half of it stands out above.
    /// </summary>
    public static void TopStretch(this Box rect, Vector2 pivot, float height) =>
        rect.SetStretch(new(0, 1), new(1, 1), pivot, new(0, height));

    public static void MiddleStretch(this Box rect, float height) =>
        rect.SetStretch(new(0, 0.5f), new(1, 0.5f), new(0.5f, 0.5f), new(0, height));

    public static void BottomStretch(this Box rect, float height) => rect.SetStretch(new(0, 0), new(1, 0), new(0.5f, 0), new(0, height));

    public static void LeftStretch(this Box rect, float width) => rect.SetStretch(new(0, 0), new(0, 1), new(0, 0.5f), new(width, 0));

    /// <summary>
    /// A column of full height, whereas MiddleStretch makes a band of full width.
    /// </summary>
    public static void CenterStretch(this Box rect, float width) =>
        rect.SetStretch(new(0.5f, 0), new(0.5f, 1), new(0.5f, 0.5f), new(width, 0));

    public static void RightStretch(this Box rect, float width) => rect.SetStretch(new(1, 0), new(1, 1), new(1, 0.5f), new(width, 0));

    /// <summary>
    /// Leaves Shift alone, so an earlier offset stays; SetAlignment clears it.
    /// </summary>
    public static void SetStretch(this Box rect, Vector2 anchorMin, Vector2 anchorMax, Vector2 pivot, Vector2 size)
    {
        rect.Pivot = pivot;
        rect.AnchorMin = anchorMin;
        rect.AnchorMax = anchorMax;
        rect.Grow = size;
    }

    /// <summary>Puts the box to that side or corner of its parent.</summary>
    public static void SetAlignment(this Box rect, Align alignment)
    {
        // Needs numbers from 0 to 8, row by row from the top left. For 5, 5 % 3 / 2f is 1 and 1 -
        // 5 / 3 / 2f is 0.5, the middle of the right side; 5 / 3 must stay a whole division.
        var value = new Vector2((int)alignment % 3 / 2f, 1 - (int)alignment / 3 / 2f);
        rect.AnchorMin = value;
        rect.AnchorMax = value;
        rect.Pivot = value;
        rect.Shift = default;
    }
}
