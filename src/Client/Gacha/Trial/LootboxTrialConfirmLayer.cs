namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto.Gacha;

/// <summary>Asks whether to spend the trial on this gacha. The owner closes it after a confirmation.</summary>
[Screen(SubLayerType.LootboxTrialConfirmLayer, LayerType.Middle, LayerStyle.Sheet)]
public sealed class LootboxTrialConfirmLayer : AbstractSubLayer
{
    [FromTemplate] Q7Button confirmButton = null!;
    [FromTemplate] Label confirmLabel = null!;

    public void Setup(string themeName, DetailInfo info, Action onConfirm)
    {
        confirmLabel.Text = $"{LootboxConfirmLayer.Subject(themeName, info.ButtonLabel)}おためしでまわしますか？";
        confirmButton.Clicked.Where(_ => !IsClosing).Subscribe(_ => onConfirm()).AddTo(this);
    }
}
