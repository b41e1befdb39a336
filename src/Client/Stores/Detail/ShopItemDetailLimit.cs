namespace Varnel.Ostrel.Stores;

/// <summary>How often a product may still be bought or exchanged.</summary>
public sealed class ShopItemDetailLimit : Component
{
    [FromTemplate] Label text = null!;
    [FromTemplate] Node off = null!;

    public void Show(StoreItemDetail detail, bool isShown)
    {
        Node.Active = isShown;
        off.Active = detail.IsLimitReached;
        text.Text = $"あと<size=45>{detail.BuyLimit - detail.BuyCount}</size>回";
    }
}
