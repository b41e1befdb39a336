/*
 * Serves three questions with one popup and answers with a bool. ConfirmAsync draws the item,
 * switches between the purchase part and the listing part by kind, takes the wording from Texts
 * and then waits for the first tap. Price, profit and rate are shown as the caller gives them;
 * nothing is worked out or checked here.
 */
namespace Varnel.Ostrel.Fleamarket;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto.Master;

/// <summary>Asks whether to buy an item, or to sell it for what remains after the commission.</summary>
[Screen(SubLayerType.FleaMarketItemConfirmLayer, LayerType.Front, LayerStyle.Popup)]
public sealed class FleaMarketItemConfirmLayer : AbstractSubLayer
{
    public enum Kind { Purchase, PriceChange, Listing }

    /// <summary>
    /// Needs an entry for each Kind, since ConfirmAsync looks its texts up by index and would throw
    /// on a missing one.
    /// </summary>
    static readonly Dictionary<Kind, (string Question, string Confirm)> Texts = new()
    {
        [Kind.Purchase] = ("こちらのアイテムを購入しますか？", "購入する"),
        [Kind.PriceChange] = ("この価格に変更しますか？", "変更する"),
        [Kind.Listing] = ("この内容で出品しますか？", "出品する"),
    };

    [FromTemplate] Label titleText = null!, itemNameText = null!, confirmBtnText = null!;
    [FromTemplate] Q7Image itemThumb = null!, rareIcon = null!, itemTypeIcon = null!;
    [FromTemplate] Q7Image[] attributeIcons = [];
    [FromTemplate] Q7Button confirmBtn = null!, closeBtn = null!;
    [FromTemplate] Node purchaseRoot = null!, displayRoot = null!, displayHint = null!;
    [FromTemplate] Label purchasePriceText = null!, displayPriceText = null!, displayCommissionRateText = null!, displayProfitText = null!;
    [FromTemplate] ItemRaritySpriteHolder rarityIcons = null!;
    [FromTemplate] ItemTypeSpriteHolder itemTypeIcons = null!;
    [FromTemplate] ItemAttributeSpriteHolder attributeSprites = null!;

    /// <summary>Ends as cancelled after the back key or a tap on the curtain.</summary>
    public Task<bool> ConfirmAsync(ClientItemMst item, Kind kind, int price, int profit, int commissionRate)
    {
        itemThumb.ShowLarge(item);
        rarityIcons.Show(rareIcon, item.Rarity);
        attributeSprites.Show(attributeIcons, item.Attributes);
        itemTypeIcons.Show(itemTypeIcon, item.Type);
        itemNameText.Text = item.Name;
        purchaseRoot.Active = kind == Kind.Purchase;
        // A new listing and a price change share this part; the hint below is what sets a new
        // listing apart.
        displayRoot.Active = kind != Kind.Purchase;
        displayHint.Active = kind == Kind.Listing;
        // Both labels are written whatever the kind, so neither keeps an old text; the roots above
        // decide which part is seen.
        purchasePriceText.Text = displayPriceText.Text = price.ToGrouped();
        displayCommissionRateText.Text = $"-{commissionRate}%";
        // FleaMarketModel.GetProfit yields such a figure: for a price of 1050 at a rate of 5, the
        // commission 5250 / 100 is cut to 52, which leaves 998.
        displayProfitText.Text = profit.ToGrouped();
        (titleText.Text, confirmBtnText.Text) = Texts[kind];

        return FirstTapAsync((confirmBtn, true), (closeBtn, false));
    }
}
