namespace Varnel.Ostrel.Fleamarket;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.EventFleaMarket;

// The own store. Every change is answered with the whole store.
partial class FleaMarketModel
{
    static readonly ItemCategory[] SaleableCategories = [ItemCategory.Fashion, ItemCategory.Pot, ItemCategory.PelorinPerfume];

    HashSet<string>? displayableIds;

    /// <summary>The items that may be listed. Which those are is asked once, and after a purchase.</summary>
    public async Task<IReadOnlyList<UserItem>?> GetDisplayableUserItemsAsync()
    {
        if (displayableIds is null)
        {
            var request = new UserItemListRequest { SearchList = { SaleableCategories.Select(one => new UserItemSearch { Category = one }) } };
            var reply = await network.TryCallAsync(to => Market(to).UserItemListAsync(request));
            displayableIds = reply?.List.SelectMany(list => list.ItemList).Select(item => item.Id).ToHashSet();
        }
        return displayableIds?.Select(userModel.OwnItem.GetOrDefault).OfType<UserItem>().Where(item => item.Stock > 0).ToList();
    }

    /// <summary>A purchase may have brought others.</summary>
    public void ForgetDisplayableItems() => displayableIds = null;

    public Task<FleaMarketItemConditionInfo?> GetItemConditionInfoAsync(string itemId) =>
        network.TryCallAsync(to => Market(to).GetItemConditionInfoAsync(new ItemId { Id = itemId }));

    /// <summary>Whether the item is the player's only copy, and no other such could be listed after it.</summary>
    public bool UsesUpLastCopies(string itemId) => EventInfo.RemainingOnlyOneItemCount == 1 && userModel.OwnItem.HavingCount(itemId) == 1;

    public async Task<bool> DisplayItemAsync(string itemId, int price)
    {
        var request = new FleaMarketItemInfo { ItemId = itemId, Price = price };
        var isListed = Adopt(await network.TryCallAsync(to => Market(to).DisplayItemAsync(request)));
        if (isListed) await AddStockAsync(itemId, -1);
        return isListed;
    }

    public async Task<bool> CancelDisplayItemAsync(string displayId, string itemId)
    {
        var isBack = Adopt(await network.TryCallAsync(to => Market(to).CancelDisplayItemAsync(new() { DisplayId = displayId })));
        if (isBack) await AddStockAsync(itemId, 1);
        return isBack;
    }

    public async Task<bool> ChangePriceAsync(string displayId, int newPrice) =>
        Adopt(await network.TryCallAsync(to => Market(to).ChangePriceAsync(new() { DisplayId = displayId, Price = newPrice })));

    public async Task<bool> CleanupSoldItemAsync(string displayId) =>
        Adopt(await network.TryCallAsync(to => Market(to).CleanupSoldItemAsync(new() { DisplayId = displayId })));

    public async Task<bool> CleanupAllSoldItemAsync() =>
        Adopt(await network.TryCallAsync(to => Market(to).CleanupSoldItemAllAsync(new Empty())));

    /// <summary>Moves a listing to the first place.</summary>
    public async Task<bool> RearrangeItemAsync(string displayId)
    {
        if (!IsMyStore || GetDisplayIdItemInfo(displayId) is null) return false;

        var order = StoreInfo.DisplayList.Select(listing => listing.DisplayId).Prepend(displayId).Distinct();
        var request = new FleaMarketChangeDisplayItemOrderRequest { DisplayId = { order } };
        return Adopt(await network.TryCallAsync(to => Market(to).ChangeDisplayItemOrderAsync(request)));
    }

    public async Task ChangeInteriorAsync(string interiorId)
    {
        if (IsMyStore && interiorId != StoreInfo.InteriorId)
            Adopt(await network.TryCallAsync(to => Market(to).ChangeStoreInteriorAsync(new() { InteriorId = interiorId })));
    }

    public async Task<bool> EditTitleAndStoreMessageAsync(string title, string storeMessage) =>
        Adopt(await network.TryCallAsync(to => Market(to).ChangeTitleAsync(new() { Title = title, StoreMessage = storeMessage })));

    /// <summary>The server pays at once. The caller presents the Vozi, and then adds them to the balance.</summary>
    public async Task<FleaMarketClaimRevenueReply?> ClaimRevenueAsync()
    {
        var reply = IsMyStore ? await network.TryCallAsync(to => Market(to).ClaimRevenueAsync(new Empty())) : null;
        Adopt(reply?.MyStoreInfo);
        return reply;
    }

    async Task AddStockAsync(string itemId, int amount)
    {
        userModel.OwnItem.Upsert(itemId, amount, keepUpdateTime: true);
        displayableIds?.Add(itemId);

        // Only the server knows which listings are last copies, and so how many more of those may follow.
        var mayChangeLimit = amount < 0
            ? userModel.OwnItem.HavingCount(itemId) == 0
            : EventInfo.RemainingOnlyOneItemCount < EventInfo.MaxOnlyOneItemCount;
        if (mayChangeLimit) await LoadEventInfoAsync(isMyStore: true);
    }
}
