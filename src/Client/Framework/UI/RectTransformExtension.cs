namespace Corvel.UI;

/// <summary>Holds boxes to the sides of their parents.</summary>
public static class RectTransformExtension
{
    static readonly Vector2 center = new(0.5f);

    public static void Stretch(this Box rect) => rect.SetStretch(new(0, 0), new(1, 1), center, default);

    public static void TopStretch(this Box rect, float height) => rect.TopStretch(new(0.5f, 1), height);

    public static void TopStretch(this Box rect, Vector2 pivot, float height) => rect.SetStretch(new(0, 1), new(1, 1), pivot, new(0, height));

    public static void MiddleStretch(this Box rect, float height) => rect.SetStretch(new(0, 0.5f), new(1, 0.5f), center, new(0, height));

    public static void BottomStretch(this Box rect, float height) => rect.SetStretch(new(0, 0), new(1, 0), new(0.5f, 0), new(0, height));

    public static void LeftStretch(this Box rect, float width) => rect.SetStretch(new(0, 0), new(0, 1), new(0, 0.5f), new(width, 0));

    public static void CenterStretch(this Box rect, float width) => rect.SetStretch(new(0.5f, 0), new(0.5f, 1), center, new(width, 0));

    public static void RightStretch(this Box rect, float width) => rect.SetStretch(new(1, 0), new(1, 1), new(1, 0.5f), new(width, 0));

    public static void SetStretch(this Box rect, Vector2 anchorMin, Vector2 anchorMax, Vector2 pivot, Vector2 size) =>
        (rect.Pivot, rect.AnchorMin, rect.AnchorMax, rect.Grow) = (pivot, anchorMin, anchorMax, size);

    /// <summary>Moves a box into a corner, to the middle of a side or to the centre, and keeps its size.</summary>
    public static void SetAlignment(this Box rect, Align alignment)
    {
        var point = new Vector2((int)alignment % 3, 2 - (int)alignment / 3) / 2;
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot, rect.Shift) = (point, point, point, default);
    }
}
