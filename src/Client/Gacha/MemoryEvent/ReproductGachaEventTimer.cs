namespace Varnel.Ostrel.Gacha;

/// <summary>Counts down over a memory's gacha; over any other gacha of the event it says that this has ended.</summary>
[Screen(SubLayerType.ReproductGachaEventTimerLayer, LayerType.Middle, LayerStyle.Header)]
public sealed class ReproductGachaEventTimer : AbstractSubLayer
{
    const long LastMinutes = ReproductGachaEventDefines.RemainBorder * 60_000;

    [FromTemplate] Image backGround = null!, iconClock = null!;
    [FromTemplate] Node eventTitle = null!, eventEnd = null!;
    [FromTemplate] Label timer = null!;
    [FromTemplate] Box lines = null!;
    [FromTemplate] Vector2 singlePosition, pairPosition;
    [FromTemplate] Color normalColor, lastMinutesColor, expiredColor, textColor;

    long timeLimit;
    Action? onTimeLimit;

    public override bool IgnoreBack => true;

    /// <param name="timeLimit">0 for none.</param>
    /// <param name="onTimeLimit">Runs once.</param>
    public void Setup(long timeLimit, Action onTimeLimit)
    {
        this.timeLimit = timeLimit;
        this.onTimeLimit = onTimeLimit;
        AdjustTimer(isPair: false);
        RefreshView();
    }

    /// <summary>The closet of a pair gacha leaves no room for the title, and the time moves up between the header's tabs.</summary>
    public void AdjustTimer(bool isPair)
    {
        lines.Shift = isPair ? pairPosition : singlePosition;
        eventTitle.Active = !isPair && timeLimit > 0;
        backGround.Node.Active = timeLimit > 0;
        eventEnd.Active = timeLimit < 1;
    }

    protected override Task OnOpen()
    {
        TimeUtility.GetSecondsUpdateObservable().Subscribe(_ => RefreshView()).AddTo(this);
        return base.OnOpen();
    }

    void RefreshView()
    {
        if (timeLimit < 1 || onTimeLimit is not { } report) return;

        var left = timeLimit - TimeUtility.GetCurrentUnixTimestampMillis();
        var isUrgent = left is >= 0 and < LastMinutes;
        backGround.Color = left < 0 ? expiredColor : isUrgent ? lastMinutesColor : normalColor;
        timer.Color = iconClock.Color = isUrgent ? Color.White : textColor;
        timer.Text = left < 0 ? "時間切れ" : TimeExtention.FormatTimeUntilMS(timeLimit, hasSpace: true);
        if (left >= 0) return;

        onTimeLimit = null;
        report();
    }
}
