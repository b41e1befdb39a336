/*
 * Tells clicks, double clicks and holds apart by the time and number of presses. OnPress raises a
 * double click at once or starts the wait for a hold, and OnRelease clicks unless either has
 * happened. The first press of a double click has already clicked by then.
 */
namespace Corvel.UI;

/// <summary>Clicks when the finger lifts, wherever it is by then, and reports a double click at the second press.</summary>
public sealed class ButtonEx : Button
{
    const double DoubleClickInterval = 0.3, HoldTime = 0.8;

    [FromTemplate] bool activateDoubleClick;
    [FromTemplate] bool activateHold;

    /// <summary>
    /// Makes the first press infinitely late, so it can't be a double.
    /// </summary>
    double lastPress = double.NegativeInfinity;
    bool isDouble, executedHold;
    int presses;

    public Signal<Unit> DoubleClicked { get; } = new();
    public Signal<Unit> Held { get; } = new();

    public override bool Heard => base.Heard || DoubleClicked.Heard || Held.Heard;

    public override void OnPress(Touch touch)
    {
        if (!Interactable) return;

        isDouble = activateDoubleClick && Time.Now - lastPress <= DoubleClickInterval;
        lastPress = Time.Now;
        if (isDouble) DoubleClicked.Raise(Unit.Default);
        else if (activateHold) HoldAsync(++presses).Forget(Gone);
    }

    public override void OnRelease(Touch touch)
    {
        presses++;
        if (!executedHold && !isDouble) Click();
        executedHold = false;
    }

    /// <summary>
    /// Left empty because OnRelease does the clicking.
    /// </summary>
    public override void OnClick(Touch touch) { }

    async Task HoldAsync(int press)
    {
        await Wait.Seconds(HoldTime, Gone);
        // A press numbered 1 is outdated once its release has made the count 2.
        if (press != presses) return;

        executedHold = true;
        Held.Raise(Unit.Default);
    }
}
