/*
 * Puts items on the own store's shelves, changes their prices and takes them off. Listing starts
 * in the inventory, whose callback runs DisplayItem through its confirmations. A tapped listing
 * goes to OnSelectListedItem, which takes it off at once in cancel mode and otherwise opens the
 * detail, where the OK button's effect depends on the store's owner and on whether the item is
 * sold. Price changes and removals end in ChangeListings, which picks the redraw by the server's
 * answer.
 */
namespace Varnel.Ostrel.Fleamarket;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto.EventFleaMarket;

// The listings of the own store.
partial class FleaMarketScene
{
    async Task OpenInventoryForDisplayItem()
    {
        // An old limit of 0 would leave nothing to list.
        if (!model.IsEventKnown && !await model.LoadEventInfoAsync(isMyStore: true).WaitAsync(Left)
            && model.EventInfo.RemainingOnlyOneItemCount == 0) return;
        if (await model.GetDisplayableUserItemsAsync().WaitAsync(Left) is not { } items) return;

        // With no last-copy listings remaining, items held once are left out: of stocks 1, 2 and
        // 5, the last two are offered.
        var offered = model.EventInfo.RemainingOnlyOneItemCount == 0 ? [.. items.Where(item => item.Stock > 1)] : items;
        var sorting = new SortOptions(
            new() { WhereFilterUsed = FilterUsingScene.FleaMarket }, new() { WhereFilterUsed = FilterUsingScene.FleaMarketTheme }, IsSaved: true);
        await content.Inventory.OpenInventoryFleaMarketDisplayItemMode(
            new(offered, (price, itemId) => Start(DisplayItem(itemId, price)), model.GetItemConditionInfoAsync)
            {
                Sorting = sorting,
                OnClose = RefreshUnlessLeaving,
            });
    }

    async Task DisplayItem(string itemId, int price)
    {
        content.Inventory.UpdateInventoryMarks();
        // Up to two questions come before the request: the first if this would use up the last
        // copies, the second for the price. A no to either ends the flow with the inventory still
        // open.
        if (model.UsesUpLastCopies(itemId) && !await OpenLastItemConfirmPopup()) return;
        if (!await OpenItemConfirmPopup(itemId, price, FleaMarketItemConfirmLayer.Kind.Listing)) return;

        // A refusal leaves the item and its price on the screen, for another try.
        if (!await model.DisplayItemAsync(itemId, price).WaitAsync(Left)) return;

        content.Inventory.CloseInventory();
        Service.ItemDetail.Clear();
        Service.Header.AddToast(ToastType.Check, "アイテムを出品しました");
        await RefreshList();
    }

    async Task OnSelectListedItem(FleaMarketItemInfo shown)
    {
        // The tapped cell may hold outdated data, so the listing is looked up again by its display
        // id. One no longer found is ignored.
        if (model.GetDisplayIdItemInfo(shown.DisplayId) is not { } listing) return;

        if (model.IsCancelDisplayMode)
        {
            await TakeOffShelf(listing);
            return;
        }

        Service.ItemDetail.OpenForFleaMarket(
            listing.ItemId, listing.Price, model.IsMyStore, listing.SoldOut, isStoreClosed: !model.StoreInfo.Purchasable,
            onRearrange: () => LeaveDetailFor(RearrangeDisplayItem(listing)),
            onOk: () =>
            {
                // At another's store OK buys. At the own one it clears away a sold item, or asks
                // for a new price for an unsold one. Purchase and AskNewPrice close the detail
                // themselves, later on, so they don't go through LeaveDetailFor.
                if (!model.IsMyStore) Start(Purchase(listing));
                else if (listing.SoldOut) LeaveDetailFor(TakeOffShelf(listing));
                else Start(AskNewPrice(listing));
            },
            onCancel: () => LeaveDetailFor(TakeOffShelf(listing)),
            RefreshUnlessLeaving);
    }

    void LeaveDetailFor(Task flow)
    {
        // The flow is a task already under way: it has run to its first unfinished wait before
        // this method is entered, and the detail closes after that.
        Start(flow);
        Service.ItemDetail.Clear();
    }

    async Task AskNewPrice(FleaMarketItemInfo listing)
    {
        var terms = await model.GetItemConditionInfoAsync(listing.ItemId).WaitAsync(Left);
        // The old detail closes whether or not the terms came; without them no price screen
        // follows.
        Service.ItemDetail.Clear();
        if (terms is null) return;

        Service.ItemDetail.OpenForDisplayFleaMarketItem(
            terms.ItemDetail, terms.MinPrice, terms.MaxPrice, terms.MinMarketPrice, terms.MaxMarketPrice,
            isInteractable: true, isButtonActive: true, isChangePrice: true, price => Start(ChangePrice(listing, price)));
    }

    async Task ChangePrice(FleaMarketItemInfo listing, int price)
    {
        if (!await OpenItemConfirmPopup(listing.ItemId, price, FleaMarketItemConfirmLayer.Kind.PriceChange)) return;

        Service.ItemDetail.Clear();
        await ChangeListings(model.ChangePriceAsync(listing.DisplayId, price), toast: "アイテムの価格を変更しました");
    }

    /// <summary>What is unsold returns to the player.</summary>
    Task TakeOffShelf(FleaMarketItemInfo listing) => ChangeListings(
        listing.SoldOut ? model.CleanupSoldItemAsync(listing.DisplayId) : model.CancelDisplayItemAsync(listing.DisplayId, listing.ItemId));

    async Task OpenCleanupSoldOutConfirmPopup()
    {
        if (await AskAsync("今お店に並んでいる<line-height=40>\nSOLD OUT表示を全て片付けますか？", yes: "片付ける", LayerType.Middle))
            await ChangeListings(model.CleanupAllSoldItemAsync());
    }

    async Task RearrangeDisplayItem(FleaMarketItemInfo listing)
    {
        // The answer isn't looked at, as the list is refreshed either way.
        await model.RearrangeItemAsync(listing.DisplayId).WaitAsync(Left);
        await RefreshList();
    }

    /// <summary>A refusal mostly means that the item has been sold meanwhile, so the store is then asked for anew.</summary>
    async Task ChangeListings(Task<bool> change, string toast = "")
    {
        // The request was started by the caller; here its answer is awaited, and a leaving player
        // ends the wait.
        var isDone = await change.WaitAsync(Left);
        if (isDone) Service.Header.AddToast(ToastType.Check, toast);
        await (isDone ? RefreshList() : UpdateList());
    }

    async Task SetCancelDisplayMode(bool isActive)
    {
        if (!model.IsMyStore) return;

        // OnSelectListedItem reads this mode, so from here on a tap on a listing takes it off
        // without opening its detail.
        model.IsCancelDisplayMode = isActive;
        footer?.SetCancelDisplayMode(isActive);
        await UpdateList();
    }

    async Task<bool> OpenLastItemConfirmPopup()
    {
        var popup = await OpenAsync<ImagePopupLayer>();
        popup.SetImage(ImagePopupSpriteHolder.ImageType.NoteReport);
        return await popup.ConfirmAsync(
            $"１つしか持っていないアイテムの販売は<line-height=40>\nひと月に{model.EventInfo.MaxOnlyOneItemCount}個までです",
            "1つしか持っていないアイテムが売れるまでは\n何度で再出品できます", yes: "出品を続ける", no: "キャンセル");
    }

    async Task<bool> OpenItemConfirmPopup(string itemId, int price, FleaMarketItemConfirmLayer.Kind kind)
    {
        // An item unknown to the master data counts as a no, so the callers stop as if the player
        // had declined.
        if (Master.Item.GetOrDefault(itemId) is not { } item) return false;

        var popup = await OpenAsync<FleaMarketItemConfirmLayer>();
        return await popup.ConfirmAsync(item, kind, price, model.GetProfit(price), model.EventInfo.CommissionRate);
    }
}
