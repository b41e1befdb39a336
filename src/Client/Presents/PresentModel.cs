namespace Varnel.Ostrel.Presents;

using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>A gift, a proposal or an answer that the player is putting together. Each screen has its own.</summary>
public sealed class PresentModel(IUserModel user, IItemMasterHolder itemMaster, SettingReply setting)
{
    readonly List<PresentItemInfo> items = [];
    readonly Signal<Unit> itemsChanged = new(), pricesChanged = new();

    public SettingReply Setting => setting;
    public FriendUserInfo Friend { get; set; } = new();
    public bool HasFriend => Friend.MyCode != "";

    /// <summary>The exchange that is being answered or looked at. For a gift or a proposal its status is none.</summary>
    public ExchangeSummary Exchange { get; init; } = new();

    /// <summary>The server holds the items already, so they stay, however many the player has left.</summary>
    public bool IsSent { get; set; }

    /// <summary>In the order of choosing, each id once.</summary>
    public IReadOnlyList<PresentItemInfo> Items => items;
    public Observable<Unit> ItemsChanged => itemsChanged;
    public Observable<Unit> PricesChanged => pricesChanged;

    /// <summary>What the server asks for exactly these items; empty from each change until its next reply.</summary>
    public IReadOnlyList<PriceInfo> Prices { get; private set; } = [];
    public int TotalPrice => Prices.Sum(row => row.Price);

    public IEnumerable<ItemIdAndQuantity> Goods => items.Select(item => new ItemIdAndQuantity { ItemId = item.Id, Quantity = item.Count });
    public OfferItems Offer => new() { ItemList = { Goods }, Price = TotalPrice };

    /// <summary>Takes a caller's list as it is, whatever the limits; the server checks it.</summary>
    public void Preset(IEnumerable<(string ItemId, int Count)> goods)
    {
        foreach (var same in goods.GroupBy(one => one.ItemId, one => one.Count)) Append(same.Key, same.Sum());
        OnChanged();
    }

    /// <summary>Takes over what is being composed, such as below the friend's wishes. False if that is for somebody else.</summary>
    public bool TryContinue(PresentModel open)
    {
        if (HasFriend && open.HasFriend && Friend.MyCode != open.Friend.MyCode) return false;

        if (!HasFriend) Friend = open.Friend;
        Preset(open.Items.Select(item => (item.Id, item.Count)));
        return true;
    }

    /// <summary>Adds one copy of each item that isn't listed yet, as far as there is room. False if there wasn't enough.</summary>
    public bool Add(IEnumerable<string> ids)
    {
        var hasRoom = true;
        foreach (var id in ids.Where(id => !items.Exists(item => item.Id == id)))
        {
            if (items.Count < PresentHandler.MAX_ITEMNUM) Append(id, PresentItemInfo.MinCount);
            else hasRoom = false;
        }
        OnChanged();
        return hasRoom;
    }

    public void Increase(string id) => ChangeCount(id, by: 1, item => item.Count < item.UsableMaxCount);

    public void Decrease(string id) => ChangeCount(id, by: -1, item => item.Count > PresentItemInfo.MinCount);

    public void Delete(string id)
    {
        items.RemoveAll(item => item.Id == id);
        OnChanged();
    }

    /// <summary>The player has more copies than before, or fewer. What can't be given any more goes, unless it has been sent.</summary>
    public void UpdateStock()
    {
        var before = items.ToList();
        items.Clear();
        foreach (var item in before)
        {
            var most = IsSent ? item.Count : CalcItemUsableCount(item.Master);
            if (most > 0) Append(item.Id, Math.Min(item.Count, most));
        }
        if (!items.SequenceEqual(before)) OnChanged();
    }

    /// <summary>False for a reply to an earlier list, which is dropped.</summary>
    public bool TakePrices(PriceInfoList reply)
    {
        if (!reply.PriceInfoList_.Select(row => row.Item).SequenceEqual(Goods)) return false;

        Prices = reply.PriceInfoList_;
        pricesChanged.Raise(Unit.Default);
        return true;
    }

    /// <summary>One copy always stays, and so do those that are worn or placed.</summary>
    int CalcItemUsableCount(ClientItemMst master) =>
        Math.Max(0, user.OwnItem.HavingCount(master.Id) - Math.Max(1, user.CalcEquipedCount(master)));

    void Append(string id, int count)
    {
        if (itemMaster.TryGet(id, out var master)) items.Add(new(master, count, CalcItemUsableCount(master), user.OwnItem.HavingCount(id)));
    }

    void ChangeCount(string id, int by, Func<PresentItemInfo, bool> may)
    {
        var at = items.FindIndex(item => item.Id == id);
        if (at < 0 || !may(items[at])) return;

        items[at] = items[at] with { Count = items[at].Count + by };
        OnChanged();
    }

    void OnChanged()
    {
        if (!IsSent) Prices = [];
        itemsChanged.Raise(Unit.Default);
    }
}
