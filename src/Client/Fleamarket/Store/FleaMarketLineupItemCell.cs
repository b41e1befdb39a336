namespace Varnel.Ostrel.Fleamarket;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.EventFleaMarket;
using Varnel.Ostrel.Proto.Master;

/// <summary>A listed item on its stand, with its price tag.</summary>
public sealed class FleaMarketLineupItemCell : ItemCell
{
    [FromTemplate] Label priceText = null!;
    [FromTemplate] Node soldOutIcon = null!, ownedIcon = null!, deleteIcon = null!, wishIcon = null!;
    [FromTemplate] WishGraphic wishGraphic = null!;
    [FromTemplate] Q7RawImage stand = null!;

    public void Setup(FleaMarketItemRowData.Entry entry, FleaMarketItemRowData row, Action<FleaMarketItemInfo> onSelectItem)
    {
        var master = entry.Master ?? new ClientItemMst();
        Setup(entry.Info.ItemId, master.Category, master.Rarity, master.Attributes, onSelect: _ => onSelectItem(entry.Info));
        priceText.Text = entry.Info.Price.ToGrouped();
        soldOutIcon.Active = entry.Info.SoldOut;
        wishIcon.Active = entry.WishType != WishType.None;
        wishGraphic.Set(entry.WishType);
        ownedIcon.Active = entry.IsOwned;
        deleteIcon.Active = row.IsCancelDisplayMode;
        stand.SetTextureAsync(row.StandImageUrl, setNativeSize: false);
    }
}
