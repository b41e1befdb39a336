/*
 * Shows a value from 0 to 1 as the width of a box in its frame, at once or with a one-second
 * tween.
 */
namespace Varnel.Ostrel;

public sealed class GaugeBar : Component
{
    [FromTemplate] Box frameRect = null!;
    [FromTemplate] Box gaugeRect = null!;

    float value;

    public void SetValue(float value, bool isInstant, int round)
    {
        value = Math.Clamp(value, 0, 1);
        // A repeated animated call must not restart the tween towards the same value.
        if (!isInstant && this.value == value) return;

        this.value = value;
        Tween.Kill(gaugeRect);
        var frame = frameRect.Rect.Size;
        if (isInstant) gaugeRect.Resize(frame with { X = frame.X * value });
        else gaugeRect.TweenWidth(frame.X * value, 1).Ease(Ease.OutQuart);
    }
}
