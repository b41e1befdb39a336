/*
 * Writes a slider's value into both labels, and on a change also restarts the timer that hides the
 * bubble.
 */
namespace Varnel.Ostrel.Dressup;

using System.Globalization;

/// <summary>Shows a slider's value. While it changes a bubble shows it too, above the finger.</summary>
public sealed class DressupFaceEditorKnob : Component
{
    const double BubbleTime = 0.4;

    [FromTemplate] Label countText = null!;
    [FromTemplate] Node bubble = null!;
    [FromTemplate] Label bubbleText = null!;

    public void Set(float count)
    {
        var rounded = Math.Round(count, 1, MidpointRounding.AwayFromZero);
        // A count of -0.04 rounds to negative zero, which could print with a minus sign, so zero
        // is written out.
        countText.Text = bubbleText.Text = rounded == 0 ? "0" : rounded.ToString("0.#", CultureInfo.InvariantCulture);
    }

    public void UpdateText(float count)
    {
        Set(count);
        bubble.Active = true;
        // Drops the timer of the change before, which would hide the bubble too early.
        Tween.Kill(this);
        _ = new Sequence(this).Delay(BubbleTime).OnDone(() => bubble.Active = false);
    }
}
