namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Shop;
using Varnel.Ostrel.Stores;

// Stores and the camp show an item on a screen of their own. It and the plain popup close each other.
partial class ItemDetailService
{
    ShopItemDetail? shopDetail;

    /// <summary>Counts the closings, so that a detail that was loading at one never opens.</summary>
    int shopClosings;

    /// <summary>Ends when the screen is filled. False if it has not opened, as when the detail could not be loaded.</summary>
    public Task<bool> OpenForShop(
        Reward item, StoreItemDetail detail, bool isLocked, Action onLocked, string invitationId,
        LootBoxStatusType lootBoxStatus, Action? onClose) =>
        OpenForShopAsync(item.ItemId, item.Qty, detail, isLocked, onLocked, invitationId, lootBoxStatus, onClose);

    /// <inheritdoc cref="OpenForShop"/>
    public Task<bool> OpenForCampEvent(
        string itemId, int itemQuantity, StoreItemDetail detail, LootBoxStatusType lootBoxStatus, Action? onClose) =>
        OpenForShopAsync(itemId, itemQuantity, detail, isLocked: false, onLocked: null, invitationId: "", lootBoxStatus, onClose);

    public void CloseShopDetail(bool force)
    {
        shopClosings++;
        shopDetail.Live()?.Close(force);
        shopDetail = null;
    }

    async Task<bool> OpenForShopAsync(
        string itemId, int quantity, StoreItemDetail detail, bool isLocked, Action? onLocked, string invitationId,
        LootBoxStatusType lootBoxStatus, Action? onClose)
    {
        if (Master.Item.GetOrDefault(itemId) is not { } master) return false;

        var before = shopClosings;
        var info = await model.LoadDetailInfoAsync(master, 0, allowGotoShop: false, allowSearch: false).WaitAsync(flows.Token);
        if (info is null || shopClosings != before) return false;

        Close(force: false);
        var layer = await OpenAsync<ShopItemDetail>();
        if (shopClosings != before)
        {
            layer.Close(force: true);
            return false;
        }

        layer.SetupCommon(info.Common, detail.Price, detail.CurrencySprite, quantity, viewRelease: detail.IsCampEvent);
        layer.SetupFlavor(detail, isLocked, onLocked, invitationId, lootBoxStatus);
        if (layer != shopDetail) layer.OnCloseAction(onClose);
        shopDetail = layer;
        variant.Clear();
        On(layer.ItemNameCopyObservable, () => NameCopy(master.Name));
        On(layer.WishObservable, () => UserModel.Wishlist.ToggleWish(master.Id));
        On(layer.PlaySoundItemObservable, () => OpenPlaySoundItemPopup(master));
        variant.Add(layer.OpenWebObservable.Subscribe(page => OpenWebViewPopup(page, url: "")));
        return true;
    }
}
