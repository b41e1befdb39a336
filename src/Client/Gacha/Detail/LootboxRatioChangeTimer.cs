/*
 * Shows the time left until the running rate-up ends, rewritten with each term that WatchRateUp
 * emits and hidden while that term is null.
 */
namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto.Gacha;

/// <summary>Counts down the rate-up that runs.</summary>
[Screen(SubLayerType.LootboxRatioChangeTimer, LayerType.Middle)]
public sealed class LootboxRatioChangeTimer : AbstractSubLayer
{
    [FromTemplate] Node rootObj = null!;
    [FromTemplate] Label timeLabel = null!;

    IDisposable? timer;

    public override bool IgnoreBack => true;

    public void Setup(DetailInfo gacha)
    {
        ShowLayer(true);
        // A second Setup drops the earlier gacha's subscription, so that two never write to the
        // same label.
        timer?.Dispose();
        timer = gacha.WatchRateUp().Subscribe(term =>
        {
            timeLabel.Node.Parent!.Active = term != null;
            if (term != null) timeLabel.Text = TimeExtention.FormatTimeUntil(term.EndTime);
        }).AddTo(this);
    }

    public void ShowLayer(bool isActive) => rootObj.Active = isActive;
}
