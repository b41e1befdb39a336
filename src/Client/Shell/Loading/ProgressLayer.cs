/*
 * Turns the reports of a LoadProgress into a moving bar and a text, which is either megabytes or a
 * percentage. Setup chooses the text and subscribes; each report then starts a short tween from
 * the bar's present value, and UpdateAmount draws every step of it. The slider itself holds the
 * amount shown, so there is no second copy to keep in step. From Setup on the layer owns the
 * progress object, which it disposes of on closing.
 */
namespace Varnel.Ostrel;

using System.Globalization;

/// <summary>Shows how far a download is.</summary>
[Screen(SubLayerType.Progress, LayerType.Curtain)]
public sealed class ProgressLayer : AbstractSubLayer
{
    const double AnimationTime = 0.1;

    /// <summary>Smaller steps back are not shown.</summary>
    const float StepBack = 0.1f;

    [FromTemplate] Node labelRoot = null!;
    [FromTemplate] Label maxLabel = null!;
    [FromTemplate] Label currentLabel = null!;
    [FromTemplate] Label percentageLabel = null!;
    [FromTemplate] Slider progressImage = null!;
    [FromTemplate] Node warningMessageObject = null!;
    [FromTemplate] Node simpleWarningMessageObject = null!;

    LoadProgress? progress;
    bool displaySize;
    double downloadSize;

    /// <param name="downloadSize">In megabytes.</param>
    /// <param name="displayMessage">Shows the full warning instead of the short one.</param>
    public void Setup(LoadProgress progress, bool displaySize, double downloadSize, bool displayMessage)
    {
        this.displaySize = displaySize;
        this.downloadSize = downloadSize;
        // An unknown or empty size, given as 0, hides the labels' root, whichever text is chosen
        // below.
        labelRoot.Active = downloadSize > 0;
        warningMessageObject.Active = displayMessage;
        simpleWarningMessageObject.Active = !displayMessage;
        maxLabel.Node.Active = currentLabel.Node.Active = displaySize;
        percentageLabel.Node.Active = !displaySize;

        maxLabel.Text = string.Create(CultureInfo.InvariantCulture, $"/{downloadSize:F1}MB");
        currentLabel.Text = "0MB";
        percentageLabel.Text = "0%";
        progressImage.Set(0, quiet: true);
        this.progress = progress;
        // Call Setup once per layer: OnClose unsubscribes from and disposes of only the progress
        // object that was set last.
        progress.Progress += UpdateProgress;
    }

    public void UpdateProgress(float value)
    {
        // The running tween is stopped first, or two of them would write the slider in turns. The
        // new one starts wherever the old one stood.
        Tween.Kill(this);
        var now = progressImage.Value;
        // With the bar at 0.50, a report of 0.45 leaves it there, as the step back is below 0.1. A
        // report of 0.30 does move it back, and 0.60 moves it on.
        var to = now > value && now - value < StepBack ? now : value;
        Tween.Value(this, now, to, AnimationTime, UpdateAmount);
    }

    /// <summary>The download goes on, so the player must see it.</summary>
    protected override void OnBack(BackReason reason) { }

    protected override async Task OnClose(bool force)
    {
        Tween.Kill(this);
        // Unsubscribing comes before the last tween, as a late report would kill that one. The
        // progress is null if the layer closes without a Setup.
        if (progress != null)
        {
            progress.Progress -= UpdateProgress;
            progress.Dispose();
        }
        // An unforced close first runs the bar to its end from wherever it is, so the player sees
        // it full. A forced one doesn't wait.
        if (!force && progressImage.Value < 1) await Tween.Value(this, progressImage.Value, 1, AnimationTime, UpdateAmount);
        await base.OnClose(force);
    }

    void UpdateAmount(float amount)
    {
        progressImage.Set(amount, quiet: true);
        // The amount is a share of the whole: 0.25 of 120 MB reads "30.0MB". The percentage is cut
        // rather than rounded, so 0.999 still reads "99%".
        var megabytes = Math.Round((float)downloadSize * amount, 1, MidpointRounding.AwayFromZero);
        if (displaySize) currentLabel.Text = string.Create(CultureInfo.InvariantCulture, $"{megabytes:F1}MB");
        else percentageLabel.Text = $"{(int)(amount * 100)}%";
    }
}
