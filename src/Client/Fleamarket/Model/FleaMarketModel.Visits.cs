namespace Varnel.Ostrel.Fleamarket;

using Google.Protobuf;
using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.EventFleaMarket;
using Varnel.Ostrel.Proto.Friend;

// Finding a store, and buying there.
partial class FleaMarketModel
{
    /// <summary>The own store always asks the server; visits make do with its last answer.</summary>
    public async Task<bool> LoadEventInfoAsync(bool isMyStore)
    {
        var info = !isMyStore && temporaryData.Get<byte[]>(TemporaryKey.FleaMarketEventInfoCache) is { } cached
            ? FleaMarketEventInfo.Parser.ParseFrom(cached)
            : await network.TryCallAsync(to => Market(to).GetEventInfoAsync(new Empty()), repeatable: true);
        IsEventKnown = info is not null;
        if (info is null) return false;

        EventInfo = info;
        CacheEventInfo();
        return true;
    }

    /// <summary>An empty code means the own store. Another's that lists nothing isn't taken over.</summary>
    /// <returns>The store asked for; null if the one on screen has stayed.</returns>
    public async Task<FleaMarketStoreInfo?> LoadStoreInfoAsync(string mycode)
    {
        var isMine = IsOwnCode(mycode);
        var request = new MycodeRequest { Mycode = isMine ? userModel.Account.Mycode : mycode };
        var store = isMine && StoreInfo is null ? EventInfo.MyStoreInfo : null;
        store ??= await network.TryCallAsync(to => Market(to).GetStoreDetailAsync(request));
        if (store is null || !isMine && store.DisplayList.Count == 0) return null;

        UpdateStoreInfo(store, request.Mycode);
        return store;
    }

    /// <summary>Without a code the server picks the store.</summary>
    public async Task<FleaMarketStoreInfo?> LoadVisitRandomAsync(string mycode = "") => Visit(
        FleaMarketVisitType.Random,
        await (mycode == "" ? network.TryCallAsync(to => Market(to).GetRandomStoreDetailAsync(new Empty())) : LoadStoreInfoAsync(mycode)));

    /// <summary>Without a code it is the next one in the order of the friends' stores.</summary>
    public async Task<FleaMarketStoreInfo?> LoadVisitFriendAsync(string mycode = "")
    {
        var request = new FriendVisitorHomeParam { Mycode = mycode, OrderParam = GetCurrentFriendOrderParam() };
        return Visit(FleaMarketVisitType.Friend, await network.TryCallAsync(to => Market(to).GetRandomFriendStoreDetailAsync(request)));
    }

    /// <returns>The reply, unless the call failed; and the item, if it was bought.</returns>
    public async Task<(FleaMarketPurchaseReply? Reply, UserItemData? Item)> PurchaseItemAsync(FleaMarketItemInfo listing)
    {
        var request = new FleaMarketPurchaseRequest { Mycode = Mycode, DisplayId = listing.DisplayId, Price = listing.Price };
        if (await network.TryCallAsync(to => Market(to).PurchaseItemAsync(request)) is not { } reply) return default;

        var item = reply.Success ? userModel.OwnItem.Upsert(listing.ItemId, 1) : null;
        if (reply.Success) await userModel.Wallet.LoadBalanceAsync();
        Adopt(reply.StoreInfo);
        return (reply, item);
    }

    public async Task<bool> SetFavouriteStoreAsync(string mycode, bool isFavourite)
    {
        var request = new MycodeRequest { Mycode = mycode };
        var call = isFavourite
            ? network.TryCallAsync(to => Market(to).AddToFavoritesAsync(request))
            : network.TryCallAsync(to => Market(to).RemoveFromFavoritesAsync(request));
        return await call is not null;
    }

    void CacheEventInfo() => temporaryData.Add(TemporaryKey.FleaMarketEventInfoCache, EventInfo.ToByteArray());

    FriendOrderParam GetCurrentFriendOrderParam() => FriendOrderParam.Parser.ParseFrom(
        localData.GetValue(LocalSaveKey.FleaMarketOrderParam, FriendDefines.DefaultFriendOrderParam.ToByteArray()));

    FleaMarketStoreInfo? Visit(FleaMarketVisitType type, FleaMarketStoreInfo? store)
    {
        if (store is null) return null;

        UpdateStoreInfo(store, store.User.Mycode);
        CurrentVisitType = IsMyStore ? FleaMarketVisitType.None : type;
        return store;
    }

    /// <summary>Takes a reply as the new state of the store on screen.</summary>
    bool Adopt(FleaMarketStoreInfo? store)
    {
        if (store is not null) UpdateStoreInfo(store, Mycode);
        return store is not null;
    }
}
