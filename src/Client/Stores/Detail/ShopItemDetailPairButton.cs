namespace Varnel.Ostrel.Stores;

using Varnel.Ostrel.Gacha;

/// <summary>The two-piece store's buttons: one piece, or two for less.</summary>
public sealed class ShopItemDetailPairButton : Component
{
    [FromTemplate] Q7Button singleButton = null!, doubleButton = null!;
    [FromTemplate] Label singleText = null!, singlePriceLabel = null!, pairText = null!, pairPriceLabel = null!, originPriceLabel = null!;
    [FromTemplate] Image pairLabel = null!;
    [FromTemplate] Image[] currencyImages = [];
    [FromTemplate] Q7Image[] ticketIcons = [];
    [FromTemplate] Color labelOnColor = default, labelOffColor = default;

    Action<int>? onBuy;

    /// <param name="overrideText">Stands on both buttons, unless it is empty.</param>
    /// <param name="isLimitShopRemain">Only an invitation is in the way, so the pair's label keeps its colour.</param>
    /// <param name="breachTicketId">Empty if no ticket is needed.</param>
    public void Setup(
        bool canBuy, int singlePrice, int pairPrice, Sprite? currencySprite, string singleButtonText, string pairButtonText,
        string overrideText, bool isLimitShopRemain, string breachTicketId, Action<int> onBuy)
    {
        this.onBuy = onBuy;
        singleButton.Interactable = doubleButton.Interactable = canBuy;
        pairLabel.Color = canBuy || isLimitShopRemain ? labelOnColor : labelOffColor;
        singleText.Text = overrideText == "" ? singleButtonText : overrideText;
        pairText.Text = overrideText == "" ? pairButtonText : overrideText;
        singlePriceLabel.Text = $"{singlePrice}";
        originPriceLabel.Text = $"{2 * singlePrice}";
        pairPriceLabel.Text = $"{pairPrice}";
        foreach (var image in currencyImages) image.Sprite = currencySprite;
        foreach (var icon in ticketIcons) icon.ShowTicket(breachTicketId);
    }

    protected override void OnCreate()
    {
        singleButton.Clicked.Subscribe(_ => onBuy?.Invoke(1)).AddTo(this);
        doubleButton.Clicked.Subscribe(_ => onBuy?.Invoke(2)).AddTo(this);
    }
}
