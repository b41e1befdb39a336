/*
 * Shows the trial's price and reports the answer. Only a yes closes the popup from within.
 */
namespace Varnel.Ostrel.Gacha;

/// <summary>Offers the trial. A "no" leaves it open until the player has confirmed it.</summary>
[Screen(SubLayerType.LootboxTrialPopup, LayerType.Middle, LayerStyle.Popup)]
public sealed class LootboxTrialPopup : AbstractSubLayer
{
    [FromTemplate] Q7Button closeButton = null!;
    [FromTemplate] Q7Button confirmButton = null!;
    [FromTemplate] Label priceLabel = null!;

    public void Setup(int price, Action<bool> onSelect)
    {
        priceLabel.Text = $"{price}<size=26>円</size>";
        // Not limited to one tap, since the player may decline, back out of the confirmation and
        // decline again.
        closeButton.Clicked.Subscribe(_ => onSelect(false)).AddTo(this);
        // Take(1) keeps a double tap from accepting twice.
        confirmButton.Clicked.Take(1).Subscribe(_ =>
        {
            onSelect(true);
            Close();
        }).AddTo(this);
    }

    protected override void OnBack(BackReason reason) { }
}
