/*
 * Fills the cell of one Vozi amount: name, picture, price, gain, tag and badges. Parts that don't
 * apply to the product are hidden. Setup subscribes the button, so it should run once for each
 * cell.
 */
namespace Varnel.Ostrel.Billing;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Billing;

/// <summary>One amount of Vozi.</summary>
public sealed class VoziProductItem : Component
{
    [FromTemplate] Q7Button buyButton = null!;
    [FromTemplate] Label priceLabel = null!;
    [FromTemplate] Image voziImage = null!;
    [FromTemplate] Label vozi = null!;
    [FromTemplate] Label description = null!;
    [FromTemplate] Label tagPrice = null!;
    [FromTemplate] Node badgeTwice = null!;
    [FromTemplate] Node badgeUp = null!;
    [FromTemplate] Q7RawImage soonImage = null!;
    [FromTemplate] Sprite[] voziSprites = [];

    public void Setup(IncreaseType increaseType, MainVoziProductInfo info, Action onPurchase)
    {
        Name = info.ProductInfo.ProductId;
        vozi.Text = $"{info.ProductName}<size=22>zu</size>";
        // A type beyond the sprites takes the nearest one: with 5 sprites, type 7 shows the last.
        // The length check is needed because Clamp throws when its upper bound is -1; without
        // sprites the template's picture stays.
        if (voziSprites.Length > 0) voziImage.Sprite = voziSprites[Math.Clamp((int)info.VoziThumbType, 0, voziSprites.Length - 1)];
        priceLabel.Text = Yen.Price(info.Price);
        // The parent is switched, not the label, so that whatever surrounds the text goes with it.
        description.Node.Parent!.Active = info.FreeAmount > 0;
        description.Text = $"{info.FreeAmount}zu\nおトク！";
        tagPrice.Text = info.Tag switch
        {
            BillingProductTag.Bargain => "お買い得",
            BillingProductTag.MostPopular => "おすすめ",
            _ => "",
        };
        // A tag without a text of its own hides its whole frame.
        tagPrice.Node.Parent!.Active = tagPrice.Text != "";
        badgeUp.Active = increaseType == IncreaseType.Increase;
        badgeTwice.Active = increaseType == IncreaseType.IncreaseDouble;
        soonImage.ShowReach(info.MonthTotalBonusReachIconUrl);
        buyButton.Clicked.Subscribe(_ => onPurchase()).AddTo(this);
    }
}
