/*
 * Holds the player's items by id and, for each category it loads, whether that category must be
 * fetched again. LoadAsync fills the store from the server and clears the marks; Upsert applies a
 * change locally and sets the mark again, so the next load can replace the local figure. Changes
 * to currencies, tickets and functions store nothing here and leave as signals. The cloak count is
 * derived from the items, so whatever alters a stock or a cloak flag has to end in CountCloak.
 */
namespace Varnel.Ostrel.Items;

using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>
/// Keeps the owned items and loads a category again once something in it has changed. What isn't kept as an item, such as currencies and
/// tickets, is passed on to whoever counts it.
/// </summary>
public sealed class UserItemModel(INetworkHandler network, IItemMasterHolder itemMaster) : IUserItemModel, IPlayerData
{
    static readonly ItemCategory[] tracked =
        [ItemCategory.Fashion, ItemCategory.Pot, ItemCategory.PelorinPerfume, ItemCategory.PelorinFruit, ItemCategory.Badge];

    /// <summary>
    /// Each category starts as dirty, so the first load is due for all of them.
    /// </summary>
    readonly OrderedDictionary<ItemCategory, bool> dirtyList = new(tracked.Select(category => KeyValuePair.Create(category, true)));
    readonly OrderedDictionary<string, UserItem> ownItems = [];
    readonly Dictionary<ItemCategory, long> latestUpdateTime = [];
    readonly Property<int> cloakItemCount = new(0);

    readonly Signal<UserItem> addSubject = new();
    readonly Signal<(ItemType Type, long Amount, int Bonus)> addCurrency = new();
    readonly Signal<int> addGachaTicket = new();
    readonly Signal<(string ItemId, int Amount)> addEventTicket = new();
    readonly Signal<string> addFruit = new();
    readonly Signal<(ItemType Type, int Amount)> addMaxItem = new();
    readonly Signal<(string ItemId, int Amount)> addItemCount = new();
    readonly Signal<Unit> addBreachCount = new();

    public IEnumerable<UserItem> AllItems => ownItems.Values;

    /// <summary>Without those whose last copy has gone, which would take up a place that no list shows.</summary>
    public IEnumerable<UserItem> CloakItems => ownItems.Values.Where(item => item is { IsInsideCloak: true, Stock: > 0 });

    public ReadOnlyReactiveProperty<int> CloakItemCount => cloakItemCount;

    public Observable<UserItem> AddSubject => addSubject;
    public Observable<(ItemType Type, long Amount, int Bonus)> AddCurrencyObservable => addCurrency;
    public Observable<int> AddGachaTicketObservable => addGachaTicket;
    public Observable<(string ItemId, int Amount)> AddEventTicketObservable => addEventTicket;
    public Observable<string> AddFruitObservable => addFruit;
    public Observable<(ItemType Type, int Amount)> AddMaxItemObservable => addMaxItem;
    public Observable<(string ItemId, int Amount)> AddItemCountObservable => addItemCount;
    public Observable<Unit> AddBreachCountObservable => addBreachCount;

    public bool Dirty => dirtyList.ContainsValue(true);

    public IEnumerable<ItemCategory> GetDirtyCategories() => dirtyList.Where(category => category.Value).Select(category => category.Key);

    /// <summary>
    /// Before a time is known this gives the greatest long, so no item can count as newer than it.
    /// </summary>
    public long GetLatestUpdateTime(ItemCategory category) => latestUpdateTime.GetValueOrDefault(category, long.MaxValue);

    public UserItem? GetOrDefault(string itemId) => ownItems.GetValueOrDefault(itemId);

    /// <summary>
    /// Tells "never held" (-1) from "held, but used up" (0). Upsert relies on the difference to
    /// decide what is new.
    /// </summary>
    public int HavingCount(string itemId) => GetOrDefault(itemId)?.Stock ?? -1;

    /// <summary>
    /// A badge counts as missing at both -1 and 0. The tree's fruit must cover the full need: with
    /// 9 of 10 the answer is no.
    /// </summary>
    public bool CanMakeBadge(TreeMasterItem tree) => HavingCount(tree.BadgeId) < 1 && HavingCount(tree.FruitId) >= tree.NeedFruit;

    public Task ForceLoadAsync() => LoadAsync(tracked);

    public Task ForceLoadAsync(ItemCategory[] categories) => LoadAsync(categories);

    public async Task LoadAsync(IEnumerable<ItemCategory> categories)
    {
        var searches = categories.Select(category => new UserItemSearch { Category = category });
        var request = new UserItemListRequest { SearchList = { searches } };

        // A payment that comes late loads the items too, perhaps just as the next scene does.
        var reply = await network.CallAsync(
            to => new UserItemEntity.UserItemEntityClient(to).UserItemListAsync(request), repeatable: true);

        // Lists that lie open follow what has changed on the server, such as by a payment that came late.
        var isReload = ownItems.Count > 0;
        // Gathered here and raised after the loop, so that a subscriber finds the whole reply
        // stored and the cloak counted.
        List<UserItem> changed = [];
        foreach (var list in reply.List)
        {
            // Clears only what the reply contains; a category the server left out stays due.
            dirtyList[list.Category] = false;
            // Max throws on an empty list of numbers, hence the check. An empty category keeps the
            // time it had.
            if (list.ItemList.Count > 0) latestUpdateTime[list.Category] = list.ItemList.Max(item => item.UpdateTime);
            foreach (var item in list.ItemList)
            {
                // Must run before the entry is overwritten. An item not yet held gives null, which
                // differs from any stock, so it counts as changed too.
                if (isReload && GetOrDefault(item.Id)?.Stock != item.Stock) changed.Add(item);
                ownItems[item.Id] = item;
            }
        }
        CountCloak();
        changed.ForEach(addSubject.Raise);
    }

    public Task LoadAllAsync() => LoadAsync(tracked);

    /// <summary>
    /// Once the store is empty, the next load counts as a first one and raises no AddSubject.
    /// </summary>
    public void Reset()
    {
        foreach (var category in dirtyList.Keys.ToList()) dirtyList[category] = true;
        ownItems.Clear();
        latestUpdateTime.Clear();
        CountCloak();
    }

    /// <summary>
    /// An id without a master record is rejected: nothing is stored or raised, and the result has
    /// no master.
    /// </summary>
    public UserItemData Upsert(string id, int amount, bool keepUpdateTime = false)
    {
        if (itemMaster.GetOrDefault(id) is not { } master) return new();

        switch (master.Category)
        {
            case ItemCategory.CurrencyVozi:
                addCurrency.Raise((master.Type, amount, 0));
                break;
            case ItemCategory.Function:
                // A breach ticket raises two signals, its own and the one for the type below,
                // which goes out for each function item.
                if (master.Type == ItemType.BreachTicket) addBreachCount.Raise(Unit.Default);
                else if (master.Type == ItemType.ExclusiveTicket) addItemCount.Raise((id, amount));
                addMaxItem.Raise((master.Type, amount));
                break;
            case ItemCategory.GachaTicket:
                addGachaTicket.Raise(amount);
                break;
            case ItemCategory.EventTicket:
                addEventTicket.Raise((id, amount));
                break;
            default:
                // Has to be read before UpsertItem creates the entry. An id never held gives -1
                // and is new; one whose stock fell to 0 is still known and isn't.
                var isNew = HavingCount(id) < 0;
                UpsertItem(id, amount, master.Category, keepUpdateTime);
                if (amount > 0 && master.Category == ItemCategory.PelorinFruit) addFruit.Raise(id);
                return new(master, amount, amount > 0 && isNew);
        }
        return new(master, amount);
    }

    /// <summary>
    /// Changes are applied at once and in order. If an unknown item is gained twice in one call,
    /// only the first result is new.
    /// </summary>
    public UserItemData[] Upsert(IEnumerable<UpsertItemData> data) =>
        [.. data.Select(change => Upsert(change.Id, change.Amount, change.KeepUpdateTime))];

    public UserItemData[] Upsert(IEnumerable<Reward> gains) => [.. gains.Select(gain => Upsert(gain.ItemId, gain.Qty))];

    /// <summary>
    /// The signal carries the amount and the bonus apart, while the result holds their sum: 100 and
    /// 20 give 120. An id of another category is rejected.
    /// </summary>
    public UserItemData UpsertVozi(string id, int amount, int bonus)
    {
        if (itemMaster.GetOrDefault(id) is not { Category: ItemCategory.CurrencyVozi } master) return new();

        addCurrency.Raise((master.Type, amount, bonus));
        return new(master, amount + bonus);
    }

    /// <summary>
    /// Changes the flags locally first, then sends the cloak, and takes the change back if the call
    /// fails.
    /// </summary>
    public async Task UpdateItemCloak(IEnumerable<string> idList, bool isInsideCloak)
    {
        // The list is fixed before the flags change, because the failure branch must find the same
        // items again. Ids that aren't held drop out, as do items already in the wanted state.
        var changed = idList.Select(GetOrDefault).OfType<UserItem>().Where(item => item.IsInsideCloak != isInsideCloak).ToList();
        foreach (var item in changed) item.IsInsideCloak = isInsideCloak;
        CountCloak();

        // Sends the whole resulting cloak rather than the difference, so it has to be built after
        // the flags are set.
        var content = new ItemIdList { Id = { CloakItems.Select(item => item.Id) } };
        try
        {
            await network.CallAsync(to => new UserItemEntity.UserItemEntityClient(to).UpdateCloakInfoAsync(content));
        }
        catch (GrpcClientException)
        {
            // Left as they are, they would go out with the next change. If only the reply was lost, the next reload tells.
            foreach (var item in changed)
            {
                // Negating is a true undo here, since the list holds only items that had the
                // opposite flag before.
                item.IsInsideCloak = !isInsideCloak;
                MarkDirty(itemMaster.GetCategory(item.Id));
            }
            CountCloak();
            throw;
        }
    }

    void UpsertItem(string id, int amount, ItemCategory category, bool keepUpdateTime)
    {
        var now = TimeUtility.GetCurrentUnixTimestampMillis();
        // A gain moves the category's time even if the item's own time is to be kept; spending
        // moves neither.
        if (amount >= 1) latestUpdateTime[category] = now;

        if (ownItems.TryGetValue(id, out var item))
        {
            // Stock stops at 0: 2 held and 5 spent leave 0, not -3. The entry stays, so the item
            // isn't new when it comes back.
            item.Stock = Math.Max(0, item.Stock + amount);
            // An entry already held gets a new time only for a gain that isn't fruit and doesn't
            // ask to keep it.
            if (amount >= 1 && category != ItemCategory.PelorinFruit && !keepUpdateTime) item.UpdateTime = now;
        }
        else ownItems[id] = item = new UserItem { Id = id, Stock = amount, CreateTime = now, UpdateTime = now };

        // A stock that reaches or leaves 0 changes what CloakItems contains, though the flag is
        // the same.
        if (item.IsInsideCloak) CountCloak();
        addSubject.Raise(item);
        MarkDirty(category);
    }

    void MarkDirty(ItemCategory category)
    {
        // A category missing from the list is skipped, as the indexer would otherwise add it and
        // make Dirty true.
        if (dirtyList.ContainsKey(category)) dirtyList[category] = true;
    }

    void CountCloak() => cloakItemCount.Value = CloakItems.Count();
}
