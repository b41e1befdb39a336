namespace Varnel.Ostrel.Gacha;

/// <summary>Lies over items that are shown one by one: counts them, and skips one at a tap or all by its button.</summary>
[Screen(SubLayerType.LootboxLotterySkip, LayerType.Front)]
public sealed class LootboxLotterySkipLayer : AbstractSubLayer
{
    [FromTemplate] Q7Button screenButton = null!;
    [FromTemplate] Q7Button skipButton = null!;
    [FromTemplate] Label itemCountLabel = null!;

    Action? onSkip, onFullSkip;

    public override bool IgnoreBack => true;

    public void SetDelegate(Action onSkip, Action onFullSkip)
    {
        this.onSkip = onSkip;
        this.onFullSkip = onFullSkip;
    }

    public void SetItemCountText(string txt) => itemCountLabel.Text = txt;

    protected override Task OnOpen()
    {
        screenButton.Clicked.Subscribe(_ => onSkip?.Invoke()).AddTo(this);
        skipButton.Clicked.Subscribe(_ =>
        {
            Close();
            onFullSkip?.Invoke();
        }).AddTo(this);
        return base.OnOpen();
    }
}
