namespace Varnel.Ostrel;

public sealed class GaugeCircle : Component
{
    [FromTemplate] Image gauge = null!;

    /// <param name="round">From 1 on, the gauge fills up once before it shows the value.</param>
    public void SetValue(float value, bool isInstant, int round)
    {
        value = Math.Clamp(value, 0, 1);
        Tween.Kill(gauge);
        if (isInstant) gauge.Amount = value;
        else if (round < 1) gauge.TweenFill(value, 1).Ease(Ease.Linear);
        else
            gauge.TweenFill(1, 0.5).Ease(Ease.Linear).OnDone(() =>
            {
                gauge.Amount = 0;
                gauge.TweenFill(value, 0.5).Ease(Ease.Linear);
            });
    }
}
