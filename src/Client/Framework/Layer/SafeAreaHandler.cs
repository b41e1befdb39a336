/*
 * Derives two measures from the device's safe area at construction: anchors as fractions of the
 * screen, and margins in canvas units. Reduction clamps a box's anchors with the first, and
 * Expansion pushes a box's edges out by the second. Both change the box in place and keep no
 * record of it.
 */
namespace Corvel.Layer;

/// <summary>Fits screens into the safe area, and lets backgrounds reach out to the edges again.</summary>
public sealed class SafeAreaHandler
{
    readonly Vector2 anchorMin, anchorMax;

    public SafeAreaHandler(Vector2 canvasSize, Vector2 screenSize, Rect safeArea)
    {
        anchorMin = safeArea.Min / screenSize;
        anchorMax = safeArea.Max / screenSize;

        // The canvas keeps at least its own size both ways.
        var scale = Math.Max(canvasSize.X / screenSize.X, canvasSize.Y / screenSize.Y);
        // A 1000 x 2000 canvas on a 1000 x 2500 screen gives max(1, 0.8) = 1, so a notch of 100
        // pixels takes 100 units.
        Vector2 low = safeArea.Min * scale, high = (screenSize - safeArea.Max) * scale;
        SafeAreaSize = new(high.Y, low.Y, high.X, low.X);
    }

    public SafeAreaSize SafeAreaSize { get; }

    public void Reduction(Box target)
    {
        if (anchorMin == Vector2.Zero && anchorMax == Vector2.Zero) return;  // the device doesn't know its safe area

        target.AnchorMin = Vector2.Clamp(target.AnchorMin, anchorMin, anchorMax);
        target.AnchorMax = Vector2.Clamp(target.AnchorMax, anchorMin, anchorMax);
    }

    /// <summary>
    /// Adds to the offsets, so a second call on the same box moves its edges out again.
    /// </summary>
    public void Expansion(Box target, ExpansionDirection direction = ExpansionDirection.All)
    {
        var (top, bottom, right, left) = SafeAreaSize;
        // The margin is divided by the box's own scale: at 0.5, a margin of 100 adds 200. A scale
        // of zero counts as 1 to avoid a division by zero.
        float x = GetSafeScale(target.Scale.X), y = GetSafeScale(target.Scale.Y);
        if (direction is ExpansionDirection.All or ExpansionDirection.Top) target.OffsetMax += new Vector2(0, top / y);
        if (direction is ExpansionDirection.All or ExpansionDirection.Bottom) target.OffsetMin -= new Vector2(0, bottom / y);
        if (direction is ExpansionDirection.All or ExpansionDirection.Right) target.OffsetMax += new Vector2(right / x, 0);
        if (direction is ExpansionDirection.All or ExpansionDirection.Left) target.OffsetMin -= new Vector2(left / x, 0);
    }

    static float GetSafeScale(float scale) => scale == 0 ? 1 : scale;
}
