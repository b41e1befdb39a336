namespace Varnel.Ostrel.Stores;

using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Inventory;

/// <summary>A product on a store's shelf: its item in the store's frame, its price, and how often it may still be bought.</summary>
public abstract class ShopLineupItem : Component
{
    /// <summary>The disc in the stores' frames is a little smaller than the goods.</summary>
    const float DiscWidth = 0.92f;

    [FromTemplate] Q7RawImage backgroundImage = null!;
    [FromTemplate] Image buyLimitImage = null!;
    [FromTemplate] Label buyLimitText = null!;
    [FromTemplate] Color buyLimitOnColor = default, buyLimitOffColor = default;

    public string CurrentProductId { get; private set; } = "";

    [FromTemplate] protected LootboxItemCell Cell { get; private set; } = null!;
    [FromTemplate] protected Label PriceLabel { get; private set; } = null!;

    /// <summary>The node is named after the product.</summary>
    protected void Setup(DisplayParam item, int buyLimit, int buyCount, Action<string> onSelect, Func<string, bool>? inCart)
    {
        Name = CurrentProductId = item.ProductId;
        backgroundImage.SetTextureAsync(item.FrameUrl, setNativeSize: false);
        PriceLabel.Text = $"{item.Price}";
        Cell.SetDelegate((_, _) => onSelect(item.ProductId), inCart is null ? null : (_, _) => inCart(item.ProductId));
        Cell.Setup(id: 0, item.ItemId, item.Category, item.Rarity, item.Attributes, item.UserStock);
        Cell.ThumbRectTransform.Scale = Vector3.One * ItemThumbnail.ScaleOnRound(item.Type, DiscWidth);

        var remaining = buyLimit - buyCount;
        buyLimitImage.Node.Active = buyLimit >= 1;
        buyLimitImage.Color = remaining >= 1 ? buyLimitOnColor : buyLimitOffColor;
        buyLimitText.Text = remaining >= 1 ? $"購入{remaining}回" : "購入済";
    }
}
