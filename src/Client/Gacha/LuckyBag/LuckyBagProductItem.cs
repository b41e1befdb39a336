/*
 * Shows one bag and turns taps on it into shop actions. Setup fills in what stays fixed and ends
 * with UpdateStock, which runs again for each stock reply. Call Setup once per clone, since each
 * call subscribes to the buttons anew.
 */
namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto.LuckyBag;
using Varnel.Ostrel.Shop;

/// <summary>One bag with its price, its stock and how often the player may still buy it.</summary>
public sealed class LuckyBagProductItem : Component
{
    const double PulseTime = 0.15;

    [FromTemplate] Q7Button button = null!, ratioButton = null!;
    [FromTemplate] Q7RawImage thumbImage = null!;
    [FromTemplate] Node selectFrame = null!, noStockFrame = null!, breachTicket = null!;
    [FromTemplate] BoolColorChanger limitObject = null!, stockBackground = null!;
    [FromTemplate] Label nameLabel = null!, limitCountLabel = null!, stockLabel = null!, priceLabel = null!;
    [FromTemplate] Q7Image breachTicketIcon = null!;
    [FromTemplate] Color soldOutColor;

    bool offersBreach;
    int oldStock;

    public string CurrentId { get; private set; } = "";

    public void Setup(ProductInfo bag, string? breachTicketId, bool hasOwnOdds, Action<ShopAction> onAction)
    {
        Node.Name = CurrentId = bag.LuckyBagId;
        Node.Active = true;
        thumbImage.SetTextureAsync(bag.ThumbUrl, setNativeSize: false);
        nameLabel.Text = bag.LuckyBagName;
        priceLabel.Text = $"{bag.Price}";
        limitObject.Node.Active = bag.BuyLimit > 0;
        limitObject.Current = bag.IsAtLimit();
        // With a limit of 5 and 2 bought, 3 are left.
        limitCountLabel.Text = $"あと{bag.BuyLimit - bag.BuyCount}回";
        // A ticket gets past an empty stock, not past the purchase limit. UpdateStock reads this,
        // so it has to be set first.
        offersBreach = breachTicketId is not null && !bag.IsAtLimit();
        if (offersBreach) breachTicketIcon.ShowTicket(breachTicketId!);
        UpdateStock(bag.StockInfo ?? new());

        button.Clicked.Subscribe(_ => onAction(new ShopAction.SelectBag(CurrentId))).AddTo(this);
        ratioButton.Node.Active = hasOwnOdds;
        ratioButton.Clicked.Subscribe(_ =>
        {
            // Selecting a selected bag would put it back, so the action is sent only when the
            // frame is off.
            if (!selectFrame.Active) onAction(new ShopAction.SelectBag(CurrentId));
            onAction(new ShopAction.ShowBagOdds(CurrentId));
        }).AddTo(this);
    }

    public void UpdateSelect(string id) => selectFrame.Active = id == CurrentId;

    public void UpdateStock(StockInfo stock)
    {
        var badge = stockBackground.Node;
        // A pulse cut short would leave the badge enlarged, so its scale is reset as well.
        Tween.Kill(badge);
        badge.Scale = Vector3.One;

        var isSoldOut = stock.StockStatus == StockStatus.NoStock;
        var isCounted = !isSoldOut && stock.StockStatus != StockStatus.InfiniteStock;
        noStockFrame.Active = isSoldOut;
        breachTicket.Active = isSoldOut && offersBreach;
        stockLabel.Text = isSoldOut ? "SOLD OUT" : isCounted ? $"あと {stock.Stock}個" : "制限なし";
        stockLabel.Color = isSoldOut ? soldOutColor : Color.White;
        stockBackground.Current = stock.StockStatus == StockStatus.LowStock;
        if (isSoldOut) stockBackground.Color = Color.White;
        // Only a changed count pulses. A first count of 5 does, as oldStock starts at 0; another 5
        // doesn't, even if the bag was sold out in between.
        if (!isCounted || stock.Stock == oldStock) return;

        oldStock = stock.Stock;
        badge.Pulse(1.2f, PulseTime, Ease.InQuart);
    }
}
