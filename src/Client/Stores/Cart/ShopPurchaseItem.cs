namespace Varnel.Ostrel.Stores;

using Varnel.Ostrel.Inventory;

/// <summary>A row of the cart. Its node is named after the item.</summary>
public sealed class ShopPurchaseItem : Component
{
    [FromTemplate] ItemCell item = null!;
    [FromTemplate] Q7Image typeIcon = null!;
    [FromTemplate] Label itemNameLabel = null!, priceLabel = null!;
    [FromTemplate] Node separator = null!, breachTicket = null!;
    [FromTemplate] Q7Button removeButton = null!;
    [FromTemplate] Color soldoutNameColor = default;
    [FromTemplate] ItemTypeSpriteHolder typeSprites = null!;

    /// <param name="isGone">It is sold out and has left the cart, so it has no price and can't be removed.</param>
    /// <param name="separate">Another row follows.</param>
    public void Setup(StorePurchaseItem line, string price, bool isGone, bool separate, Action<string> onRemove)
    {
        var master = line.Master;
        Name = master.Id;
        item.Setup(master.Id, master.Category, master.Rarity, attributes: null);
        typeSprites.Show(typeIcon, master.Type);
        itemNameLabel.Text = master.Name;
        if (isGone) itemNameLabel.Color = soldoutNameColor;
        priceLabel.Text = price;
        priceLabel.Node.Active = removeButton.Node.Active = !isGone;
        breachTicket.Active = line.UseBreachTicket;
        separator.Active = separate;
        removeButton.Clicked.Subscribe(_ => onRemove(line.ProductId)).AddTo(this);
    }
}
