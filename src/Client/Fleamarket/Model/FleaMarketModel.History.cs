/*
 * Loads the history page by page from the server. LoadItemHistoryAsync fetches a first page and
 * records its tabs in CurrentHistoryTabs, from which LoadMoreItemHistoryAsync picks the loader and
 * the cursor. Sold and bought items share one row list and cursor, favourite and visited stores
 * another, so a first page replaces the rows of its sibling. Without a reply the loaders return
 * false and leave the state as it was.
 */
namespace Varnel.Ostrel.Fleamarket;

using Google.Protobuf;
using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.EventFleaMarket;

// The history's four lists. Rows, cursors and figures change only with a reply.
partial class FleaMarketModel
{
    const int SalesAPage = 50, NoMoreStores = -1;

    /// <summary>
    /// Cleared and refilled but never replaced, because the rows on screen hold on to the list they
    /// were initialized with.
    /// </summary>
    readonly List<FleaMarketSaleItemHistoryData> sales = [];
    readonly List<FleaMarketStoreInfo> stores = [];
    /// <summary>
    /// Empty in a request asks for the first page; empty after a reply means that no page follows.
    /// </summary>
    string itemHistorySaleLastId = "";
    int itemHistoryShopLastOffset;

    public IReadOnlyList<FleaMarketSaleItemHistoryData> ItemHistorySaleDataList => sales;
    public IReadOnlyList<FleaMarketStoreInfo> ItemHistoryStoreDataList => stores;
    public int TotalRevenue { get; private set; }
    public int RemainingSellLimit { get; private set; }
    public int MaxSellLimit { get; private set; }
    public int CurrentFavouriteCount { get; private set; }
    /// <summary>
    /// Stands until the first reply about stores brings the actual maximum.
    /// </summary>
    public int MaxFavouriteCount { get; private set; } = 100;

    /// <summary>The list that was loaded last; none since <see cref="ResetItemHistory"/>.</summary>
    public FleaMarketHistoryTabs? CurrentHistoryTabs { get; private set; }

    /// <summary>The order of the favourite stores, kept on the device.</summary>
    public FleaMarketStoreOrderParam StoreOrderParam
    {
        // With nothing saved, the empty array parses to a message with default values.
        get => FleaMarketStoreOrderParam.Parser.ParseFrom(
            localData.GetValue<byte[]>(LocalSaveKey.FleaMarketItemHistoryStoreOrderParam, []));
        set => localData.SetValue(LocalSaveKey.FleaMarketItemHistoryStoreOrderParam, value.ToByteArray());
    }

    /// <summary>
    /// The rows stay in memory but count as not loaded, and LoadMoreItemHistoryAsync returns false
    /// until a list is loaded again.
    /// </summary>
    public void ResetItemHistory() => CurrentHistoryTabs = null;

    /// <summary>A new day has begun.</summary>
    public void ResetSellLimit() => RemainingSellLimit = MaxSellLimit;

    /// <summary>Loads a list from its start.</summary>
    public async Task<bool> LoadItemHistoryAsync(FleaMarketHistoryTabs tabs)
    {
        var isLoaded = await (tabs.IsStores ? LoadStoresAsync(tabs, offset: 0) : LoadSalesAsync(tabs, lastId: ""));
        // Set only after success, so that after a failure it still names the last list loaded.
        if (isLoaded) CurrentHistoryTabs = tabs;
        return isLoaded;
    }

    /// <summary>Appends the next page of the list that was loaded last, if it has one.</summary>
    public async Task<bool> LoadMoreItemHistoryAsync() => CurrentHistoryTabs switch
    {
        { IsStores: true } tabs => itemHistoryShopLastOffset != NoMoreStores && await LoadStoresAsync(tabs, itemHistoryShopLastOffset),
        { } tabs => itemHistorySaleLastId != "" && await LoadSalesAsync(tabs, itemHistorySaleLastId),
        null => false,
    };

    async Task<bool> LoadSalesAsync(FleaMarketHistoryTabs tabs, string lastId)
    {
        var request = new FleaMarketHistoryRequest { LastId = lastId, Limit = SalesAPage };
        var reply = await network.TryCallAsync(
            to => tabs.IsSold ? Market(to).GetSalesHistoryAsync(request) : Market(to).GetPurchaseHistoryAsync(request),
            repeatable: lastId == "");
        if (reply is null) return false;

        // Clearing waits for the reply, so a failed reload does not lose the rows. A later page is
        // appended instead.
        if (lastId == "") sales.Clear();
        // Each entry stands for a single copy. An item ID unknown to the master data gives no
        // item, which the row has to allow for.
        sales.AddRange(reply.List.Select(sale => new FleaMarketSaleItemHistoryData(
            master.Item.GetOrDefault(sale.ItemId), Qty: 1, TimeExtention.Local(sale.Time),
            sale.Price, sale.User)));
        itemHistorySaleLastId = reply.LastId;
        TotalRevenue = reply.TotalRevenue;
        RemainingSellLimit = reply.RemainingSellLimit;
        MaxSellLimit = reply.MaxSellLimit;
        return true;
    }

    async Task<bool> LoadStoresAsync(FleaMarketHistoryTabs tabs, int offset)
    {
        // The saved order applies to favourites only; visited stores are requested with a default
        // one.
        var request = new FleaMarketStoreListParam
        {
            ListParam = new ListParam { Limit = FriendDefines.NumberOfTime, Offset = offset },
            OrderParam = tabs.IsFavourites ? StoreOrderParam : new(),
        };
        var reply = await network.TryCallAsync(
            to => tabs.IsFavourites ? Market(to).GetFavoriteStoreListAsync(request) : Market(to).GetVisitedStoreListAsync(request),
            repeatable: offset == 0);
        if (reply is null) return false;

        if (offset == 0) stores.Clear();
        stores.AddRange(reply.StoreList);
        // The server names the next start. After a first page from offset 0, a reply of 20 makes
        // the next call append from 20, while -1 ends the paging.
        itemHistoryShopLastOffset = reply.NextOffset;
        CurrentFavouriteCount = reply.Count;
        MaxFavouriteCount = reply.Max;
        return true;
    }
}
