/*
 * Adds stock, a sold-out mark and a breach ticket mark to the common product cell. Setup fills
 * everything once, and UpdateStoreStock can then be called alone when only the stock has changed,
 * relying on what Setup remembered about the ticket.
 */
namespace Varnel.Ostrel.Stores;

using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Proto;

/// <summary>A product of a Vozi store, with its stock and whether it is in the cart.</summary>
public sealed class ShopLineupVoziItem : ShopLineupItem
{
    [FromTemplate] Label stockLabel = null!;
    [FromTemplate] Node soldoutObject = null!, breachTicket = null!;
    [FromTemplate] Q7Image breachTicketIcon = null!;

    bool takesBreachTicket;

    public void Setup(
        DisplayStockItem item, string breachTicketId, bool showBreachTicket, Action<string> onSelect, Func<string, bool> inCart)
    {
        Setup(item.DisplayParam, item.BuyLimit, item.BuyCount, onSelect, inCart);
        // Must be set before UpdateStoreStock, which reads it. With a limit of 3, a player who
        // bought 1 can use a ticket, and one who bought 3 can't.
        takesBreachTicket = breachTicketId != "" && item.BuyLimit != item.BuyCount;
        breachTicketIcon.ShowTicket(breachTicketId);
        stockLabel.Color = item.DisplayParam.StockTextColor;
        UpdateStoreStock(item.StoreStock, item.StockStatus, showBreachTicket);
    }

    public void UpdateStoreStock(int stock, StockStatus status, bool showBreachTicket)
    {
        var isUnlimited = status == StockStatus.InfiniteStock;
        stockLabel.Text = isUnlimited ? "制限なし" : $"あと {stock}個";
        // The number counts only for limited stock: an unlimited product with stock 0 is not sold
        // out.
        soldoutObject.Active = !isUnlimited && stock == 0;
        breachTicket.Active = soldoutObject.Active && takesBreachTicket && showBreachTicket;
    }

    public void UpdateSelect() => Cell.UpdateSelect();
}
