/*
 * Turns a gain into one to ten particles and reports back when the first of them lands. Emit notes
 * the batch in the fields; OnUpdate clones the particles from it one after another, and the first
 * takes the arrived callback along. That callback triggers the burst and calls Flush, which shows
 * the number and then calls onComplete. Without a trail, Emit does this at once.
 */
namespace Varnel.Ostrel;

/// <summary>Lets particles fly from a place in the scene to a counter, which then shows the gain.</summary>
public sealed class TrailEffector : Component
{
    const int MostElements = 10;

    [FromTemplate] TrailElement emitter = null!;
    [FromTemplate] Group? numberIndicator;
    [FromTemplate] TranslateRichText? numberLabel;

    /// <summary>Particles for each unit of the gain.</summary>
    [FromTemplate] float elementRate = 1;
    [FromTemplate] Animator? burstAction;
    [FromTemplate] Node? commonBonusObject;
    [FromTemplate] Node? bivarsTourBonusObject;
    [FromTemplate] TrailTag trailTag;
    [FromTemplate] double generateDelay = 0.07;

    /// <summary>Shows the gain as a number.</summary>
    [FromTemplate] bool useEffector;
    [FromTemplate] bool enableTrail = true;

    ITrailTargetHolder? targetHolder;
    Vector2 startPos;
    int elementCount;
    double generateTime;
    Action<string>? playSe;
    /// <summary>
    /// Held from Emit until the first particle of the batch is launched; null means that no gain is
    /// waiting to set off.
    /// </summary>
    Action? arrived;

    public void SetUseEffector(bool use) => useEffector = use;

    public void EnableTrail(bool enable) => enableTrail = enable;

    public void SetTrailTarget(ITrailTargetHolder? holder) => targetHolder = holder;

    public void Emit(int amount, BonusType bonusType, Action<string>? playSe, Action? onComplete)
    {
        if (amount < 1)
        {
            onComplete?.Invoke();
            return;
        }

        if (commonBonusObject != null) commonBonusObject.Active = bonusType.HasFlag(BonusType.Common);
        if (bivarsTourBonusObject != null) bivarsTourBonusObject.Active = bonusType.HasFlag(BonusType.BivarsTour);
        if (!enableTrail || targetHolder.Live() is not { } holder || Node.Above<Canvas>() is not { } canvas)
        {
            Arrive();
            return;
        }

        // One gain that hasn't set off yet makes way for the next.
        arrived?.Invoke();
        startPos = holder.GetTargetPosition(canvas, trailTag);
        // At a rate of 0.5 a gain of 6 sends 3 particles, a gain of 1 still sends one, and 100 is
        // cut to 10. Particles of the last batch that are still to come are dropped.
        elementCount = Math.Clamp((int)MathF.Round(elementRate * amount), 1, MostElements);
        generateTime = 0;
        this.playSe = playSe;
        arrived = Arrive;

        void Arrive()
        {
            burstAction?.Trigger("burst");
            Flush(amount, onComplete);
        }
    }

    public void Flush(int amount, Action? onComplete)
    {
        if (useEffector && amount > 0 && numberIndicator is { } indicator)
        {
            // A fade left from the last gain would go on dimming the new number and then switch it
            // off.
            Tween.Kill(indicator);
            indicator.Node.Active = true;
            indicator.Alpha = 1;
            if (numberLabel != null) numberLabel.Text = $"+{amount}";
            indicator.TweenAlpha(0, 0.3).Delay(0.5).OnDone(() => indicator.Node.Active = false);
        }
        onComplete?.Invoke();
    }

    protected override void OnDestroy()
    {
        if (numberIndicator != null) Tween.Kill(numberIndicator);
    }

    protected override void OnUpdate()
    {
        if (elementCount == 0) return;

        generateTime += Time.Delta;
        // A long frame catches up: at a delay of 0.07, 0.2 seconds launch two particles and leave
        // 0.06 for the next frame.
        for (; elementCount > 0 && generateTime > generateDelay; generateTime -= generateDelay)
        {
            elementCount--;
            emitter.Clone(Node).StartEmit(startPos, playSe, arrived);
            // The other particles fly without the callback, so the gain is reported once.
            arrived = null;
        }
    }
}
