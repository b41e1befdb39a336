/*
 * Joins the server's detail with the player's own stock, wish and lock into one
 * ItemDetailDisplayInfo and keeps it as CurrentInfo. LoadDetailInfoAsync fetches the detail and
 * passes it to UpdateDetailInfo, which also serves callers that already hold one.
 */
namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>Loads the detail of an item and keeps the one that is on the screen.</summary>
public sealed class ItemDetailModel(INetworkHandler network, IUserItemModel userItem, IUserWishlistModel userWish)
{
    public ItemDetailDisplayInfo? CurrentInfo { get; private set; }
    public ClientItemMst? CurrentMaster => CurrentInfo?.Common.Master;

    /// <summary>Null when the call has failed; the present detail stays then.</summary>
    public async Task<ItemDetailDisplayInfo?> LoadDetailInfoAsync(
        ClientItemMst master, int currencyAmount, bool allowGotoShop, bool allowSearch)
    {
        var detail = await network.TryCallAsync(to => new Item.ItemClient(to).GetDetailInfoAsync(new ItemId { Id = master.Id }));
        return detail == null ? null : UpdateDetailInfo(detail, master, currencyAmount, allowGotoShop, allowSearch);
    }

    /// <summary>
    /// What is counted outside the inventory takes currencyAmount as its stock and loses wish,
    /// lock, shop and search, even if the caller allows them. For other items currencyAmount is
    /// ignored and the inventory's count is used.
    /// </summary>
    public ItemDetailDisplayInfo UpdateDetailInfo(
        ItemDetail itemDetail, ClientItemMst master, int currencyAmount, bool allowGotoShop, bool allowSearch) =>
        CurrentInfo = master.IsCountedOutsideInventory()
            ? new(master, itemDetail, currencyAmount, wish: null, itemLock: null, allowGotoShop: false, allowSearch: false)
            : new(master, itemDetail, userItem.HavingCount(master.Id), userWish.GetWishedProperty(master.Id),
                userWish.GetItemLockProperty(master.Id), allowGotoShop, allowSearch);

    /// <summary>
    /// With no current detail, taps on the shared buttons do nothing.
    /// </summary>
    public void Clear() => CurrentInfo = null;
}
