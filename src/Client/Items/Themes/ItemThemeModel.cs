namespace Varnel.Ostrel.Items;

using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>Groups the player's items by the themes in which they came out. A theme goes by the id of its first store.</summary>
public abstract class ItemThemeModel<T>(
    IUserModel userModel, MasterHandler masterHandler, ItemSortingService sortingService, ItemCategory[] sortCategories)
    where T : IDisplayItem
{
    protected readonly IUserModel userModel = userModel;
    protected readonly MasterHandler masterHandler = masterHandler;
    protected readonly ItemSortingService sortingService = sortingService;
    protected TryOnData tryOnData = new();

    List<ThemeGroup<T>>? cachedThemes;

    /// <summary>How many groupings have begun.</summary>
    int groupings;
    ILookup<string, ItemTheme>? completeThemes;

    /// <summary>How the groups were made, to tell whether they must be made anew.</summary>
    ItemSortingParameter? themeSortingParameter;

    public TryOnData TryOnData => tryOnData;

    public abstract ItemSortingParameter ThemeSortingParam { get; set; }

    protected abstract T CreateDisplayItem(UserItem item, ClientItemMst master, (bool, bool) enableFrame);

    /// <summary>Makes the groups of these items and gives their number.</summary>
    public async Task<int> GetThemeItems(ItemSortingParameter sortParam, IEnumerable<UserItem> userItems)
    {
        var grouping = ++groupings;
        var groups = await ThemeFiltering(sortParam, userItems);
        return Keep(grouping, SortGroups(groups.Select(SortByPlace), sortParam.SortType));
    }

    public Task<int> GetThemeDisplayItems(ItemSortingParameter sortParam) => GetThemeItems(sortParam, userModel.OwnItem.AllItems);

    /// <summary>The inventory's groups, which may hold wishes instead of owned items and give those tried on no special place.</summary>
    public async Task<int> GetThemeItemsForTheme(
        ItemSortingParameter sortParam, IEnumerable<UserItem> userItems, bool isWish, Func<ItemInfo, UserItem?> wishListToUserItem)
    {
        var grouping = ++groupings;
        var groups = await ThemeFiltering(sortParam, userItems);
        if (sortParam.SortType == ItemSortType.Get)
        {
            var wishes = isWish ? userModel.Wishlist.WishList.Select(wishListToUserItem).OfType<UserItem>().ToList() : null;
            return Keep(grouping, SortByTime(groups, wishes));
        }

        var direction = Direction;
        return Keep(grouping, await Loop.Background(
            () => groups.Select(SortByPlace).OrderBy(group => direction * group.Theme.StartAt).ToList()));
    }

    /// <summary>Turns the groups round if that is enough, and gives their number. If it is null, they must be made anew.</summary>
    public int? TryTurnThemes(ItemSortingParameter sortParam)
    {
        sortParam = LimitedToCategories(sortParam);
        if (themeSortingParameter == null || cachedThemes == null) return null;

        themeSortingParameter.IsSaveFilterSetting = sortParam.IsSaveFilterSetting;
        themeSortingParameter.Ascending = sortParam.Ascending;
        if (!themeSortingParameter.Equals(sortParam)) return null;

        cachedThemes = SortGroups(cachedThemes, sortParam.SortType);
        return cachedThemes.Count;
    }

    public ThemeGroup<T>? GetDisplayTheme(int index) => cachedThemes?.ElementAtOrDefault(index);

    /// <summary>Takes stock of the themes that the player has items of. Whether one is complete is seen when asked.</summary>
    public async Task CreateThemeCompleteList()
    {
        var pairs = await masterHandler.ItemTheme.GetItemIdAndThemesPairsAsync(userModel.OwnItem.AllItems.Select(item => item.Id));
        var owned = new HashSet<ItemTheme>(ReferenceEqualityComparer.Instance);
        foreach (var (itemId, themes) in pairs)
        {
            for (var at = 0; at < themes?.Count; at++)
                if (!owned.Contains(themes[at]) && sortCategories.Contains(masterHandler.Item.GetCategory(itemId))) owned.Add(themes[at]);
        }
        completeThemes = owned.SelectMany(theme => theme.StoreList, (theme, store) => (store.Id, Theme: theme))
            .ToLookup(pair => pair.Id, pair => pair.Theme);
    }

    /// <summary>Whether the player has every item of the store's theme that this screen would show.</summary>
    public bool IsCompleteTheme(string id) => completeThemes?[id].Any(theme => theme.ItemIdList
        .Where(item => sortCategories.Contains(masterHandler.Item.GetCategory(item)))
        .All(item => userModel.OwnItem.HavingCount(item) > 0)) ?? false;

    public bool IsTryOn() => tryOnData.TryOnItemIds.Count > 0;

    public bool IsTryOnTheme(string id) => tryOnData.TryOnThemeIds.Contains(id);

    public bool IsTryOnTheme(IEnumerable<string> itemIds) => IsTryOn() && itemIds.All(tryOnData.TryOnItemIds.Contains);

    /// <summary>The groups lack what lay in the cloak, so they are made anew when they are next listed.</summary>
    protected Task TakeOutOfCloakAsync(IEnumerable<string> itemIds)
    {
        themeSortingParameter = null;
        return userModel.OwnItem.UpdateItemCloak(itemIds, isInsideCloak: false);
    }

    int Direction => ThemeSortingParam.Ascending ? 1 : -1;

    /// <summary>Takes the groups, unless a newer request is under way or has overtaken theirs, and gives the number of those that count.</summary>
    int Keep(int grouping, List<ThemeGroup<T>> groups)
    {
        if (grouping == groupings) cachedThemes = groups;
        return cachedThemes?.Count ?? 0;
    }

    ItemSortingParameter LimitedToCategories(ItemSortingParameter sortParam)
    {
        var limited = new ItemSortingParameter(sortParam) { TypeFilter = [] };
        limited.SetCategory(sortCategories);
        return limited;
    }

    /// <summary>Groups what passes the filters. Release years and months are those of the themes, not of their items.</summary>
    async Task<List<ThemeGroup<T>>> ThemeFiltering(ItemSortingParameter sortParam, IEnumerable<UserItem> userItems)
    {
        var param = themeSortingParameter = LimitedToCategories(sortParam);
        var itemParam = new ItemSortingParameter(param) { ReleaseYearFilter = [], ReleaseMonthFilter = [] };
        if (IsTryOn()) userItems = ItemSortingService.WithTryOn(userItems, tryOnData.TryOnItemIds, tryOnData.TryOnPresentIds);

        var entries = await sortingService.ExecuteAsync(userItems, itemParam);
        var pairs = await masterHandler.ItemTheme.GetItemIdAndThemesPairsAsync(entries.Select(entry => entry.Item!.Id));
        List<(T Item, IReadOnlyList<ItemTheme> Themes)> items = new(entries.Length);
        for (var at = 0; at < entries.Length; at++)
            if (pairs[at].Themes is { } themes)
                items.Add((CreateDisplayItem(entries[at].Item!, entries[at].Master!, (true, true)), themes));

        var now = TimeUtility.GetCurrentUnixTimestampMillis();
        var groups = await Loop.Background(() => Group(items));
        return groups.FindAll(group => group.Theme.StartAt <= now && ItemFilter.CheckRelease(param, group.Theme.StartAt));
    }

    static List<ThemeGroup<T>> Group(List<(T Item, IReadOnlyList<ItemTheme> Themes)> items) =>
    [
        .. items.SelectMany(one => one.Themes, (one, theme) => (one.Item, Theme: theme)).Where(pair => pair.Theme.StoreList.Count > 0)
            .GroupBy(pair => pair.Theme.StoreList[0].Id)
            .Select(group => new ThemeGroup<T>(group.First().Theme, [.. group.Select(pair => pair.Item)])),
    ];

    T Display(UserItem item) => CreateDisplayItem(item, masterHandler.Item.GetOrDefault(item.Id)!, (true, true));

    /// <summary>The theme's items in its own order, then its presents.</summary>
    static ThemeGroup<T> SortByPlace(ThemeGroup<T> group)
    {
        var (items, presents) = (group.Theme.ItemIdList, group.Theme.PresentIdList);
        // What has the same place keeps its order.
        var places = new long[group.Items.Length];
        for (var at = 0; at < places.Length; at++)
        {
            var id = group.Items[at].Id;
            long place = presents.IndexOf(id) is >= 0 and var present ? items.Count + present : items.IndexOf(id);
            places[at] = (place << 32) + at;
        }
        Array.Sort(places, group.Items);
        return group;
    }

    /// <summary>Sorts themes and their items by when the player got them, or wished for them.</summary>
    List<ThemeGroup<T>> SortByTime(List<ThemeGroup<T>> groups, List<UserItem>? wishes)
    {
        var now = TimeUtility.GetCurrentUnixTimestampMillis();
        var records = groups.Select(group =>
            (group.Theme, Items: ToUserItems(group.Items, wishes).OrderBy(item => Direction * item.UpdateTime).ToList()));
        // The first is the latest of a descending group, the earliest of an ascending one.
        return
        [
            .. records.OrderBy(group => Direction * (group.Items.Count > 0 ? group.Items[0].UpdateTime : now))
                .Select(group => new ThemeGroup<T>(group.Theme, [.. group.Items.Select(Display)])),
        ];
    }

    /// <summary>Themes that are tried on count as new.</summary>
    List<ThemeGroup<T>> SortGroups(IEnumerable<ThemeGroup<T>> groups, ItemSortType sortType)
    {
        var now = TimeUtility.GetCurrentUnixTimestampMillis();
        return [.. groups.OrderBy(group => Direction * TimeOf(group))];

        long TimeOf(ThemeGroup<T> group)
        {
            if (group.Theme.StoreList.Any(store => IsTryOnTheme(store.Id))) return now;
            if (sortType != ItemSortType.Get) return group.Theme.StartAt;

            var times = ToUserItems(group.Items, null).Select(item => item.UpdateTime).DefaultIfEmpty(now);
            return ThemeSortingParam.Ascending ? times.Min() : times.Max();
        }
    }

    IEnumerable<UserItem> ToUserItems(T[] displayItems, List<UserItem>? wishes) => wishes == null
        ? displayItems.Select(item => userModel.OwnItem.GetOrDefault(item.Id)).OfType<UserItem>()
        : wishes.Where(wish => displayItems.Any(item => item.Id == wish.Id));
}
