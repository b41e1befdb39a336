/*
 * Shows a value from 0 to 1 as a gauge's width, while a shadow tweens to the same width but starts
 * shadowDelay seconds later. SetColorBarder turns counts into fractions, which SetGaugeColor
 * compares with Value to pick a colour. SetValue picks the colour itself, but SetColorBarder
 * doesn't, so after new borders SetGaugeColor must run again.
 */
namespace Varnel.Ostrel;

/// <summary>A bar whose colour warns when little is left. A shadow follows it later.</summary>
public sealed class StaminaGaugeBar : Component
{
    const double Duration = 1.5, Delay = 0.5;

    [FromTemplate] Q7Image gauge = null!;
    [FromTemplate] Q7Image shadow = null!;

    /// <summary>The width of an empty gauge.</summary>
    [FromTemplate] float minWidth;
    [FromTemplate] float shadowDelay;
    [FromTemplate] List<ColorData> gaugeColors = [];
    [FromTemplate] float warningBorder;
    [FromTemplate] float lastBorder;

    public enum GaugeStatus { Normal, Warning, Last }

    public float Value { get; private set; }

    public void SetValue(float value, bool isInstant, int round)
    {
        var shown = Math.Clamp(value, 0, 1);
        if (!isInstant && shown == Value) return;

        Value = shown;
        Tween.Kill(shadow.Box);
        Tween.Kill(gauge.Box);
        SetGaugeColor();

        var frame = Box.Rect.Size;
        // With minWidth 20 and a frame 220 wide, 0.5 gives 20 + 200 * 0.5 = 120.
        var width = minWidth + (frame.X - minWidth) * Value;
        var visible = value > 0;
        if (isInstant)
        {
            gauge.Enabled = shadow.Enabled = visible;
            gauge.Box.Resize(new(width, frame.Y));
            shadow.Box.Resize(new(width, frame.Y));
        }
        else
        {
            // The shadow of what was spent last stays behind an empty gauge.
            gauge.Enabled = visible;
            // Both tweens were killed above, so the shadow stays at the width it had reached.
            if (!visible) return;

            shadow.Enabled = true;
            Follow(shadow, shadowDelay + Delay);
            Follow(gauge, Delay);
        }

        void Follow(Q7Image image, double delay) => image.Box.TweenWidth(width, Duration).Ease(Ease.OutQuart).Delay(delay);
    }

    public void SetColorBarder(int last, int warning, int max)
    {
        // The cast avoids integer division: 30 of 120 gives 0.25, not 0.
        lastBorder = (float)last / max;
        warningBorder = (float)warning / max;
    }

    public void SetGaugeColor()
    {
        // The lower border goes first, and both are inclusive: with 0.2 and 0.5, a value of 0.2 is
        // Last and 0.5 is Warning.
        var status = Value <= lastBorder ? GaugeStatus.Last : Value <= warningBorder ? GaugeStatus.Warning : GaugeStatus.Normal;
        // The last entry of a status wins; without one the colour stays as it was.
        if (gaugeColors.FindLast(entry => entry.status == status) is { } entry) gauge.Color = entry.color;
    }

    public sealed class ColorData
    {
        [FromTemplate] public GaugeStatus status;
        [FromTemplate] public Color color;
    }
}
