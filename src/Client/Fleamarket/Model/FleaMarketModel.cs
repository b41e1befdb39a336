namespace Varnel.Ostrel.Fleamarket;

using Grpc.Core;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.EventFleaMarket;

/// <summary>What one stay at one store knows. A failed call is shown to the player, and answers null or false.</summary>
public sealed partial class FleaMarketModel(
    MasterHandler master, INetworkHandler network, UserPrefs localData, IUserModel userModel, TemporaryData temporaryData)
{
    public const int RowMaxItems = 5;
    public const string DefaultSelfStoreMessage = "";

    /// <summary>The interior that the picker tries out; null for the one that the store really has.</summary>
    public int? PreviewInteriorIndex { get; set; }

    /// <summary>Set before anything else is read.</summary>
    public FleaMarketEventInfo EventInfo { get; set; } = null!;

    /// <summary>False once a reload was refused: how many last copies may still be listed is then unknown.</summary>
    public bool IsEventKnown { get; private set; } = true;

    /// <inheritdoc cref="EventInfo"/>
    public FleaMarketStoreInfo StoreInfo { get; private set; } = null!;

    /// <summary>The owner's code.</summary>
    public string Mycode { get; private set; } = "";

    public bool IsMyStore { get; private set; }
    public FleaMarketVisitType CurrentVisitType { get; set; }
    public bool UseFavouriteVisitFooter { get; set; }

    /// <summary>A tap takes a listing off its shelf.</summary>
    public bool IsCancelDisplayMode { get; set; }

    public int ItemCount => StoreInfo.DisplayList.Count;
    public int RowCount => (EventInfo.MaxItemCount + RowMaxItems - 1) / RowMaxItems;
    public bool IsWithinDisplayLimit => ItemCount < EventInfo.MaxItemCount;
    public bool CanClaimRevenue => IsMyStore && StoreInfo.HasRevenue;
    public bool IsSoldOutExist => StoreInfo.DisplayList.Any(listing => listing.SoldOut);
    public string DefaultSelfStoreTitle => $"{userModel.Account.Nickname}さんのお店";

    /// <summary>An interior that the event doesn't know shows as the first.</summary>
    public int CurrentInteriorIndex => PreviewInteriorIndex
        ?? Math.Max(0, EventInfo.InteriorDetailList.ToList().FindIndex(interior => interior.InteriorId == StoreInfo.InteriorId));

    /// <summary>The own store also goes into the event, where later visits find it.</summary>
    public void UpdateStoreInfo(FleaMarketStoreInfo storeInfo, string mycode)
    {
        StoreInfo = storeInfo;
        Mycode = mycode;
        IsMyStore = IsOwnCode(mycode);
        if (!IsMyStore) return;

        EventInfo.MyStoreInfo = storeInfo;
        CacheEventInfo();
    }

    public FleaMarketItemInfo? GetDisplayIdItemInfo(string displayId) =>
        StoreInfo.DisplayList.FirstOrDefault(listing => listing.DisplayId == displayId);

    public FleaMarketInteriorDetail GetCurrentInteriorInfo() => EventInfo.InteriorDetailList[CurrentInteriorIndex];

    public string GetInteriorThumbnailData(int index) => EventInfo.InteriorDetailList[index].ThumbnailUrl;

    /// <summary>What a sale at this price brings.</summary>
    public int GetProfit(int price) => price - EventInfo.CommissionRate * price / 100;

    public FleaMarketItemRowData GetItemData(int rowIndex)
    {
        var entries = StoreInfo.DisplayList.Skip(rowIndex * RowMaxItems).Take(RowMaxItems).Select(info => new FleaMarketItemRowData.Entry(
            info,
            master.Item.GetOrDefault(info.ItemId),
            IsMyStore ? Observable.Return(WishType.None) : userModel.Wishlist.GetWishedProperty(info.ItemId),
            IsOwned: !IsMyStore && userModel.OwnItem.HavingCount(info.ItemId) > 0));
        var interior = GetCurrentInteriorInfo();
        return new([.. entries], IsCancelDisplayMode, interior.ShelfUrl, interior.StandUrl);
    }

    /// <summary>The player's two outfits, and at another's store the owner's two behind them.</summary>
    public List<Coordinate> GetCurrentCoordinates(ItemType[] excludeItemTypes)
    {
        Coordinate[] owners = IsMyStore ? [] : [StoreInfo.AvatarCoorde.Coordinate1, StoreInfo.AvatarCoorde.Coordinate2];
        return
        [
            .. userModel.Fashion.GetCoordinatesExcludeType(excludeItemTypes),
            .. owners.Select(outfit => outfit.GetCoordinatesExcludeType(master.Item, excludeItemTypes)),
        ];
    }

    static EventFleaMarket.EventFleaMarketClient Market(CallInvoker to) => new(to);

    bool IsOwnCode(string mycode) => mycode == "" || mycode == userModel.Account.Mycode;
}
