namespace Varnel.Ostrel.Gacha;

/// <summary>The skip button of a draw's animation. It works once.</summary>
[Screen(SubLayerType.LootboxAnim, LayerType.Back)]
public sealed class LootboxAnimLayer : AbstractSubLayer
{
    [FromTemplate] Q7Button skipButton = null!;

    public override bool IgnoreBack => true;

    public void SetDelegate(Action onSkip) => skipButton.Clicked.Take(1).Subscribe(_ =>
    {
        Close();
        onSkip();
    }).AddTo(this);
}
