namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>An item's detail: what the server says of it, and what the player has to do with it.</summary>
public sealed class ItemDetailDisplayInfo
{
    public ItemDetailDisplayInfo(
        ClientItemMst master, ItemDetail detail, int stock, ReadOnlyReactiveProperty<WishType>? wish,
        ReadOnlyReactiveProperty<bool>? itemLock, bool allowGotoShop, bool allowSearch)
    {
        var releaseTime = detail.ItemReleaseDate > 0 && master.Category != ItemCategory.PelorinFruit
            ? TimeExtention.Local(detail.ItemReleaseDate)
            : DateTime.MinValue;
        Common = new(master, releaseTime, stock, wish, detail.WishCount, itemLock);
        Message = detail.GetFlowMessage == "" ? null : detail.GetFlowMessage;
        var shops = Message == null ? detail.ShopList : null;
        ShopInfo = new(master, allowGotoShop, shops, detail.IsLimited, detail.IsGachaPresent, detail.IsExclusiveGacha);
        AllowSearch = allowSearch;
    }

    public ItemDetailCommonDisplayInfo Common { get; }
    public ItemDetailShopDisplayInfo ShopInfo { get; }

    /// <summary>How to get the item, or what it is good for. It takes the place of the shop.</summary>
    public string? Message { get; }
    public bool AllowSearch { get; }
}
