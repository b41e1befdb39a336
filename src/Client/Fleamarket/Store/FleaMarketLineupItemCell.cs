/*
 * Fills one stand from an entry and from the row that it belongs to. What differs by item comes
 * from the entry; the stand's picture and the mark for withdrawing come from the row, and so are
 * alike along a shelf.
 */
namespace Varnel.Ostrel.Fleamarket;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto.EventFleaMarket;
using Varnel.Ostrel.Proto.Master;

/// <summary>A listed item on its stand, with its price tag.</summary>
public sealed class FleaMarketLineupItemCell : ItemCell
{
    [FromTemplate] Label priceText = null!;
    [FromTemplate] Node soldOutIcon = null!, ownedIcon = null!, deleteIcon = null!;
    [FromTemplate] WishGraphic wishGraphic = null!;
    [FromTemplate] Q7RawImage stand = null!;

    public void Setup(FleaMarketItemRowData.Entry entry, FleaMarketItemRowData row, Action<FleaMarketItemInfo> onSelectItem)
    {
        // An item missing from the master data has no Master; the empty message supplies default
        // values, so the listing still gets its price and its tap.
        var master = entry.Master ?? new ClientItemMst();
        Setup(entry.Info.ItemId, master.Category, master.Rarity, master.Attributes, onSelect: _ => onSelectItem(entry.Info));
        ThumbRectTransform.Scale = Vector3.One * ItemThumbnail.ScaleOnRound(master.Type);
        priceText.Text = entry.Info.Price.ToGrouped();
        soldOutIcon.Active = entry.Info.SoldOut;
        wishGraphic.Follow(entry.Wished);
        ownedIcon.Active = entry.IsOwned;
        deleteIcon.Active = row.IsCancelDisplayMode;
        stand.SetTextureAsync(row.StandImageUrl, setNativeSize: false);
    }
}
