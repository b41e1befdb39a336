namespace Varnel.Ostrel.Items;

using System.Runtime.CompilerServices;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>Filters and sorts every list of items, lets the player choose how, and keeps each screen's settings.</summary>
public sealed partial class ItemSortingService(
    LayerHandler layerHandler, IItemMasterHolder itemMaster, IItemObtainRouteHolder obtainRouteHolder,
    IUserWishlistModel wishList, UserPrefs localData)
{
    /// <summary>One copy always stays with the player.</summary>
    const int SpareStock = 2;

    readonly ItemFilter filter = new(obtainRouteHolder);

    /// <summary>A screen's stored settings, else the given ones, which from now on are the screen's.</summary>
    public ItemSortingParameter GetSavedParameter(FilterUsingScene whereFilterUsed, ItemSortingParameter? defaultValue)
    {
        var param = localData.GetValue(LocalSaveKey.ItemSorting, StoredAttribute.NameOf(whereFilterUsed), defaultValue) ?? new();
        param.WhereFilterUsed = whereFilterUsed;
        return param;
    }

    /// <summary>Stores changed settings, or forgets the screen's if they aren't to be kept. Without a change nothing happens.</summary>
    public void SaveSortingParam(ItemSortingParameter param, ItemSortingParameter changed, Action<ItemSortingParameter>? onChanged)
    {
        if (param.Equals(changed)) return;

        var screen = StoredAttribute.NameOf(changed.WhereFilterUsed);
        if (!changed.IsSaveFilterSetting) localData.DeleteKey(LocalSaveKey.ItemSorting, screen);
        else if (changed.WhereFilterUsed != FilterUsingScene.None) localData.SetValue(LocalSaveKey.ItemSorting, screen, changed);
        onChanged?.Invoke(changed);
    }

    /// <summary>The groups that the ids of clothes, furniture and perfumes begin with, between two empty entries.</summary>
    public string[] GetDebugItemIdKey() =>
    [
        "",
        .. itemMaster.Settings.Where(item => item.Category is ItemCategory.Fashion or ItemCategory.Pot or ItemCategory.PelorinPerfume)
            .Select(item => item.Id.Split('-')[0]).Where(group => group != "").Distinct().Order(StringComparer.Ordinal),
        "",
    ];

    public IEnumerable<T> Execute<T>(IEnumerable<T> items, ItemSortingParameter? param) where T : ISortingItem =>
        ExecuteInternal(items, param, 0, Sorting.Type.Normal);

    public IReadOnlyList<UserItem> Execute(IEnumerable<UserItem> items, ItemSortingParameter? param) =>
        ExecuteForUserItemWithMyLockStatus(items, param, 0, Sorting.Type.Normal);

    public IReadOnlyList<UserItem> ExecuteForWish(IEnumerable<UserItem> items, ItemSortingParameter? param) =>
        ExecuteForUserItemWithMyLockStatus(items, param, 0, Sorting.Type.Normal);

    /// <summary>What the player has twice or more.</summary>
    public IReadOnlyList<UserItem> ExecuteForDouble(IEnumerable<UserItem> items, ItemSortingParameter? param) =>
        ExecuteForUserItemWithMyLockStatus(items, param, SpareStock, Sorting.Type.Normal);

    public IReadOnlyList<UserItem> ExecuteForPresent(IEnumerable<UserItem> items, ItemSortingParameter? param) =>
        ExecuteForUserItemWithMyLockStatus(items, param, SpareStock, Sorting.Type.Present);

    public IReadOnlyList<UserItem> ExecuteForRecycle(IEnumerable<UserItem> items, ItemSortingParameter? param) =>
        ExecuteForUserItemWithMyLockStatus(items, param, SpareStock, Sorting.Type.Recycle);

    /// <summary>What the three lists above start from, for a caller that filters and sorts later.</summary>
    public IEnumerable<UserItem> Spare(IEnumerable<UserItem> items, Sorting.Type purpose) => items.Where(item => item.Stock >= SpareStock
        && (purpose == Sorting.Type.Normal || itemMaster.GetOrDefault(item.Id) is { } master && ItemFilter.CheckPurpose(master, purpose)));

    public IReadOnlyList<ClientItemMst> ExecuteWithMyLockStatus(IEnumerable<ClientItemMst> masters, ItemSortingParameter? param) =>
        Masters(masters.Select(master => new SimpleSortingItem { Master = master, IsLocked = wishList.IsLocked(master.Id) }), param);

    public IReadOnlyList<ClientItemMst> ExecuteForItemIdsWithMyLockStatus(IEnumerable<string> itemIds, ItemSortingParameter? param) =>
        Masters(itemIds.Select(id =>
            new SimpleSortingItem { Master = itemMaster.GetOrDefault(id), IsLocked = wishList.IsLocked(id) }), param);

    /// <summary>Filters here and sorts on a worker. Every entry has its item and its master record.</summary>
    public Task<SimpleSortingItem[]> ExecuteAsync(IEnumerable<UserItem> items, ItemSortingParameter param)
    {
        var passed = filter.Execute(items.Select(EntryOf), param, stock: 0, Sorting.Type.Normal).ToArray();
        var order = new ItemSortingParameter(param);
        return Loop.Background(() => ItemSorting.Execute(passed, order).ToArray());
    }

    /// <inheritdoc cref="WithTryOn"/>
    public IReadOnlyList<UserItem> ExecuteForTryOn(
        IEnumerable<UserItem> items, IReadOnlyList<string> tryOnItemIds, IReadOnlyList<string> presentIds, ItemSortingParameter? param) =>
        Execute(WithTryOn(items, tryOnItemIds, presentIds), param);

    /// <summary>
    /// Sorted by time, the items tried on come first in the order given, then those of their presents that the player owns.
    /// </summary>
    internal static List<UserItem> WithTryOn(
        IEnumerable<UserItem> items, IReadOnlyList<string> tryOnItemIds, IReadOnlyList<string> presentIds)
    {
        var times = new Dictionary<string, long>();
        var time = TimeUtility.GetCurrentUnixTimestampMillis() + tryOnItemIds.Count + presentIds.Count;
        foreach (var id in tryOnItemIds.Concat(presentIds)) times.TryAdd(id, time--);

        var all = items.Select(item => times.TryGetValue(item.Id, out var first)
            ? new UserItem { Id = item.Id, Stock = item.Stock, UpdateTime = first }
            : item).ToList();
        var owned = all.Select(item => item.Id).ToHashSet();
        all.AddRange(tryOnItemIds.Where(owned.Add).Select(id => new UserItem { Id = id, UpdateTime = times[id] }));
        return all;
    }

    IReadOnlyList<UserItem> ExecuteForUserItemWithMyLockStatus(
        IEnumerable<UserItem> items, ItemSortingParameter? param, int stock, Sorting.Type type) =>
        [.. ExecuteInternal(items.Select(EntryOf), param, stock, type).Select(entry => entry.Item!)];

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    SimpleSortingItem EntryOf(UserItem item) => new()
    {
        Item = item,
        Master = itemMaster.GetOrDefault(item.Id),
        IsLocked = wishList.IsLocked(item.Id),
        IsFavorite = wishList.IsFavorite(item.Id),
    };

    IReadOnlyList<ClientItemMst> Masters(IEnumerable<SimpleSortingItem> entries, ItemSortingParameter? param) =>
        [.. ExecuteInternal(entries, param, 0, Sorting.Type.Normal).Select(entry => entry.Master).OfType<ClientItemMst>()];

    IEnumerable<T> ExecuteInternal<T>(IEnumerable<T> items, ItemSortingParameter? param, int stock, Sorting.Type type)
        where T : ISortingItem =>
        param == null ? items : ItemSorting.Execute(filter.Execute(items, param, stock, type), param);
}
