/*
 * Fills the offer of the pass in one Setup call and leaves acting on it to the opener, which
 * listens to BuyClicked and LawClicked. The rewards go on to the layout, whose taps come back
 * through onSelect.
 */
namespace Varnel.Ostrel.Events;

/// <summary>Offers the pass, with the rewards that it would bring at once.</summary>
[Screen(SubLayerType.BivarsTourBuyPassPopupLayer, LayerType.Middle, LayerStyle.Popup)]
public sealed class BivarsTourBuyPassPopupLayer : AbstractSubLayer
{
    [FromTemplate] BivarsTourBuyPassPopupLayout layout = null!;
    [FromTemplate] Node subTitleNotPurchased = null!, subTitlePurchased = null!;
    [FromTemplate] Q7RawImage passImage = null!;
    [FromTemplate] Q7Button buyBtn = null!, lawBtn = null!;
    [FromTemplate] Label buyBtnText = null!;

    public Observable<Unit> BuyClicked => buyBtn.Clicked;
    public Observable<Unit> LawClicked => lawBtn.Clicked;

    public void Setup(
        IReadOnlyList<ItemAmount> rewards, bool isPurchased, int passPrice, string passImageUrl, Action<RewardTap> onSelect)
    {
        // A price of 980 reads "980円で購入する". Once the pass is owned, the price gives way to a fixed
        // text and the button is disabled.
        buyBtnText.Text = isPurchased ? "購入済み" : $"{passPrice}円で購入する";
        buyBtn.Interactable = !isPurchased;
        subTitlePurchased.Active = isPurchased;
        subTitleNotPurchased.Active = !isPurchased;
        passImage.SetTextureAsync(passImageUrl, setNativeSize: true);
        layout.Setup(rewards, onSelect);
    }
}
