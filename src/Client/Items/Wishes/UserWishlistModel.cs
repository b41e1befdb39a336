/*
 * Keeps the player's wishes, favourites and item locks in step with the server and shows them
 * through reactive properties, one for each kind and item id. LoadAsync fills the tables and
 * lists; a property asked for earlier starts as false or None. A toggle sets the property first,
 * sends the request through SendAsync, and then records the change or puts the old value back.
 * wishList is the accepted state of the wishes and holds the desired ones too, while
 * UpdateDesireList derives desireList from it. A failed request clears initialized, so that the
 * next LoadAsync asks the server again.
 */
namespace Varnel.Ostrel.Items;

using Grpc.Core;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

public sealed class UserWishlistModel(INetworkHandler network, IUserId userId, IItemMasterHolder itemMaster)
    : IUserWishlistModel, IPlayerData
{
    readonly List<ItemInfo> wishList = [], desireList = [];
    readonly Property<int> wishlistCount = new(0), desireListCount = new(0);

    /// <summary>
    /// Favourites of hair parts are looked up under their set's id, locks under the item's own.
    /// Entries are added on demand, so an id found in a table need not be marked.
    /// </summary>
    readonly Dictionary<string, Property<bool>> favoritePropertyTable = [], itemLockPropertyTable = [];
    readonly Dictionary<string, Property<WishType>> wishPropertyTable = [];

    readonly Signal<bool> updateFavoriteSubject = new();
    readonly Signal<WishType> updateWishSubject = new();
    readonly Signal<string> openChangeWishLayerSubject = new();

    bool initialized;

    public IReadOnlyList<ItemInfo> WishList => wishList;
    public IReadOnlyList<ItemInfo> DesireList => desireList;
    public ReadOnlyReactiveProperty<int> WishlistCount => wishlistCount;
    public ReadOnlyReactiveProperty<int> DesireListCount => desireListCount;
    public Observable<WishType> UpdateWishObservable => updateWishSubject;
    public Observable<bool> UpdateFavoriteObservable => updateFavoriteSubject;
    public Observable<string> OpenChangeWishObservable => openChangeWishLayerSubject;

    public ReadOnlyReactiveProperty<bool> GetFavoriteItemProperty(string itemId) =>
        GetProperty(favoritePropertyTable, GetParentMasterIdOrDefault(itemId));
    public ReadOnlyReactiveProperty<WishType> GetWishedProperty(string itemId) => GetProperty(wishPropertyTable, itemId);
    public ReadOnlyReactiveProperty<bool> GetItemLockProperty(string itemId) => GetProperty(itemLockPropertyTable, itemId);

    /// <summary>
    /// Looks without creating a property, so a long list does not fill the table. While the table
    /// is empty the item master is not even asked.
    /// </summary>
    public bool IsFavorite(string itemId) =>
        favoritePropertyTable.Count > 0
        && favoritePropertyTable.TryGetValue(GetParentMasterIdOrDefault(itemId), out var favorite) && favorite.Value;

    public bool IsLocked(string itemId) => itemLockPropertyTable.TryGetValue(itemId, out var locked) && locked.Value;

    /// <summary>Loads the lists once; after a reset or a failure again.</summary>
    public async Task LoadAsync()
    {
        if (initialized) return;

        var request = new ItemListRequest { Mycode = userId.Mycode };
        var reply = await network.CallAsync(to => new WishList.WishListClient(to).AllListAsync(request));

        UpdatePropertyTable(favoritePropertyTable, reply.FavoriteList, _ => true);
        UpdatePropertyTable(wishPropertyTable, reply.WishList, GetWishType);
        UpdatePropertyTable(itemLockPropertyTable, reply.LockList, _ => true);
        wishList.Clear();
        wishList.AddRange(reply.WishList);
        wishlistCount.Value = wishList.Count;
        UpdateDesireList();
        // Set last, so that an exception on the way here leaves the flag false and the next call
        // loads again.
        initialized = true;
    }

    /// <summary>
    /// Drops the property objects as well. Those handed out earlier are cut off from later loads,
    /// which create new ones, so views must ask for theirs again. The two counts stay the same
    /// objects.
    /// </summary>
    public void Reset()
    {
        initialized = false;
        wishList.Clear();
        desireList.Clear();
        wishlistCount.Value = desireListCount.Value = 0;
        favoritePropertyTable.Clear();
        wishPropertyTable.Clear();
        itemLockPropertyTable.Clear();
    }

    public void ToggleFavorite(string itemId) => SwitchFavoriteAsync(itemId).Forget();

    public void ToggleWish(string itemId) => SwitchWishAsync(GetParentMasterIdOrDefault(itemId)).Forget();

    public void ToggleItemLock(string itemId) => SwitchItemLockAsync(itemId).Forget();

    /// <summary>
    /// None and Wish both become Desire, and Desire becomes Wish. The entry in wishList keeps its
    /// flag, from which UndoWishPropertyTable restores the mark.
    /// </summary>
    public void ToggleDesire(string itemId)
    {
        var wish = GetProperty(wishPropertyTable, GetParentMasterIdOrDefault(itemId));
        wish.Value = wish.Value == WishType.Desire ? WishType.Wish : WishType.Desire;
    }

    public Task<bool> DeselectDesire(string itemId, bool isToWish) => DeselectDesireAsync(GetParentMasterIdOrDefault(itemId), isToWish);

    public void UndoWishPropertyTable()
    {
        foreach (var entry in wishList)
            if (wishPropertyTable.TryGetValue(entry.ItemId, out var wish)) wish.Value = GetWishType(entry);
    }

    public async Task<bool> UpdateDesireAsync(IEnumerable<string>? registItemId, IEnumerable<string>? deselectItemIds)
    {
        // Copies the ids, so the caller's sequences are enumerated only here and the loops below
        // read the copies. Null counts as empty.
        var request = new MultiItemActionRequest { FlgOnItemIdList = { registItemId ?? [] }, FlgOffItemIdList = { deselectItemIds ?? [] } };
        var success = await SendAsync(invoker => new WishList.WishListClient(invoker).UpdateDesiredFlgAsync(request));
        // Runs after a failure too, because SetDesire then turns the display back to the entry's
        // unchanged flag.
        foreach (var id in request.FlgOnItemIdList) SetDesire(id, isDesired: true, success);
        foreach (var id in request.FlgOffItemIdList) SetDesire(id, isDesired: false, success);
        UpdateDesireList();
        return success;
    }

    async Task SwitchFavoriteAsync(string itemId)
    {
        itemMaster.TryGet(itemId, out var master);
        // A whole hair is its own set, and a front or back part leads to its set. Anything else,
        // or an unknown id, gives null and is marked under its own id.
        var set = master?.Type == ItemType.Hair ? master : SetOf(master);
        var favorite = GetProperty(favoritePropertyTable, set?.Id ?? itemId);
        var before = favorite.Value;
        Show(!before);
        if (await ToggleFavoriteAsync(set?.Id ?? itemId, !before)) updateFavoriteSubject.Raise(favorite.Value);
        else Show(before);

        // Marks the set and its parts alike, so a tap on the front hair also changes the back
        // hair's property. Taking the change back needs the same path.
        void Show(bool value)
        {
            favorite.Value = value;
            foreach (var part in set?.SetItemIds ?? []) GetProperty(favoritePropertyTable, part).Value = value;
        }
    }

    Task<bool> ToggleFavoriteAsync(string itemId, bool regist)
    {
        var request = new ItemActionRequest { ItemId = itemId };
        return SendAsync(invoker =>
        {
            var client = new FavoriteItemList.FavoriteItemListClient(invoker);
            return regist ? client.RegistAsync(request) : client.UnregistAsync(request);
        });
    }

    async Task SwitchWishAsync(string id)
    {
        var wish = GetProperty(wishPropertyTable, id);
        var before = wish.Value;
        // A desired item keeps its mark and nothing is sent; only the question goes out.
        if (before == WishType.Desire)
        {
            openChangeWishLayerSubject.Raise(id);
            return;
        }

        wish.Value = before == WishType.None ? WishType.Wish : WishType.None;
        if (await ToggleWishAsync(id, wish.Value)) updateWishSubject.Raise(wish.Value);
        else wish.Value = before;
    }

    /// <summary>
    /// Registers for Wish and unregisters for any other type. Changes wishList only after success;
    /// restoring the property is left to the caller.
    /// </summary>
    async Task<bool> ToggleWishAsync(string itemId, WishType type)
    {
        var request = new ItemActionRequest { ItemId = itemId };
        var success = await SendAsync(invoker =>
        {
            var client = new WishList.WishListClient(invoker);
            return type == WishType.Wish ? client.RegistAsync(request) : client.UnregistAsync(request);
        });
        if (success && type == WishType.Wish) UserEventTracker.TrackEvent(UserEvent.RegisterWishList);
        if (success) SetWish(itemId, type == WishType.Wish);
        return success;
    }

    async Task<bool> DeselectDesireAsync(string id, bool isToWish)
    {
        var wish = GetProperty(wishPropertyTable, id);
        var before = wish.Value;
        wish.Value = isToWish ? WishType.Wish : WishType.None;
        // This way keeps the entry and only clears its flag. On refusal SetDesire restores the
        // property from the entry, so the saved value is needed only for the removal below.
        if (isToWish) return await UpdateDesireAsync(null, [id]);

        var success = await ToggleWishAsync(id, WishType.None);
        if (success) updateWishSubject.Raise(wish.Value);
        else wish.Value = before;
        // The removal touched wishList alone, so the desired ones must be derived again.
        UpdateDesireList();
        return success;
    }

    async Task SwitchItemLockAsync(string itemId)
    {
        var locked = GetProperty(itemLockPropertyTable, itemId);
        var before = locked.Value;
        locked.Value = !before;
        var request = new ItemActionRequest { ItemId = itemId };
        var success = await SendAsync(invoker =>
        {
            var client = new LockItemList.LockItemListClient(invoker);
            // Goes by the value before the tap, since the property already shows the new one.
            return before ? client.UnlockAsync(request) : client.LockAsync(request);
        });
        if (!success) locked.Value = before;
    }

    /// <summary>
    /// No reply counts as failure. The flag can only be cleared here, not set, so a success that
    /// follows a failure still leaves the reload due.
    /// </summary>
    async Task<bool> SendAsync(Func<CallInvoker, AsyncUnaryCall<Empty>> call)
    {
        // Many items may be marked in quick succession, all from here.
        var success = await network.TryCallAsync(call, repeatable: true) != null;
        // Perhaps only the reply was lost: the next reload tells.
        initialized &= success;
        return success;
    }

    /// <summary>
    /// Adding a listed id changes nothing, not even its time, and neither does removing an absent
    /// one. This keeps one entry for an id and the count right.
    /// </summary>
    void SetWish(string itemId, bool regist)
    {
        if (!regist) wishList.RemoveAll(entry => entry.ItemId == itemId);
        else if (!wishList.Exists(entry => entry.ItemId == itemId))
            wishList.Add(new ItemInfo { ItemId = itemId, AddAt = TimeUtility.GetCurrentUnixTimestampMillis() });
        wishlistCount.Value = wishList.Count;
    }

    /// <summary>Marks the entry once the server has accepted that. In any case the display follows the list.</summary>
    void SetDesire(string itemId, bool isDesired, bool success)
    {
        if (wishList.Find(entry => entry.ItemId == itemId) is not { } entry) return;

        if (success)
        {
            entry.IsDesired = isDesired;
            entry.AddAt = TimeUtility.GetCurrentUnixTimestampMillis();
        }
        GetProperty(wishPropertyTable, itemId).Value = GetWishType(entry);
    }

    /// <summary>
    /// The entries are the same objects as in wishList. Call this after their flags or the list's
    /// members change, or the count goes stale.
    /// </summary>
    void UpdateDesireList()
    {
        desireList.Clear();
        desireList.AddRange(wishList.Where(entry => entry.IsDesired));
        desireListCount.Value = desireList.Count;
    }

    /// <summary>
    /// For a front hair f1 of set h1 this gives h1. The set itself, other items and unknown ids
    /// come back unchanged.
    /// </summary>
    string GetParentMasterIdOrDefault(string itemId) =>
        itemMaster.TryGet(itemId, out var master) && SetOf(master) is { } set ? set.Id : itemId;

    ClientItemMst? SetOf(ClientItemMst? part) =>
        part?.Type is ItemType.FrontHair or ItemType.BackHair ? itemMaster.SetItemGetOrDefault(part.Id) : null;

    /// <summary>
    /// Never gives None, which stands for an item without any entry.
    /// </summary>
    static WishType GetWishType(ItemInfo entry) => entry.IsDesired ? WishType.Desire : WishType.Wish;

    /// <summary>
    /// Creates the property with its default value at the first request and returns the same object
    /// from then on, so a view can follow an item before the lists have arrived.
    /// </summary>
    static Property<T> GetProperty<T>(Dictionary<string, Property<T>> table, string itemId) where T : struct
    {
        if (!table.TryGetValue(itemId, out var property)) table.Add(itemId, property = new(default));
        return property;
    }

    /// <summary>
    /// Properties missing from the list are set to their default rather than removed, so that their
    /// followers hear of it. With a and b marked and a list of b and c, a falls back to the
    /// default, b is set again and c is created.
    /// </summary>
    static void UpdatePropertyTable<T>(
        Dictionary<string, Property<T>> table, IReadOnlyCollection<ItemInfo> list, Func<ItemInfo, T> valueOf) where T : struct
    {
        var listed = list.Select(entry => entry.ItemId).ToHashSet();
        // Whoever hears of a change may ask for further properties.
        foreach (var (id, property) in table.ToList())
            if (!listed.Contains(id)) property.Value = default;
        foreach (var entry in list) GetProperty(table, entry.ItemId).Value = valueOf(entry);
    }
}
