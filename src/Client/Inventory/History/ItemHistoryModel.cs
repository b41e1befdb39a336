namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;

/// <summary>Loads the history page by page, and remembers its filters on this device if the player wants that.</summary>
public sealed class ItemHistoryModel(INetworkHandler network, IItemMasterHolder itemMaster, UserPrefs localData)
{
    readonly List<ItemHistoryData> rows = [];

    /// <summary>Has brought the loaded rows. None before the first page.</summary>
    HistoryRequest? listed;

    /// <summary>Continues the loaded rows. None at their end.</summary>
    HistoryRequest? nextPage;

    public IReadOnlyList<ItemHistoryData> Rows => rows;
    public bool IsLoaded => listed != null;
    public ItemHistoryCategory CurrentCategory { get; private set; }
    public ItemHistorySearchType CurrentSubCategory { get; private set; }
    public ItemHistoryFilterType CurrentFilterType { get; private set; }

    /// <summary>Only items can be filtered.</summary>
    public bool NeedFilter => CurrentCategory == ItemHistoryCategory.Item;

    bool IsUse => CurrentSubCategory == ItemHistorySearchType.Use;
    LocalSaveKey SaveKey => IsUse ? LocalSaveKey.ItemHistoryUseSortSave : LocalSaveKey.ItemHistoryGetSortSave;

    /// <summary>Whether the tab's filter comes back when the tab is entered again.</summary>
    public bool GetSortSaveSetting() => NeedFilter && localData.GetBool(SaveKey);

    public void UpdateCategory(ItemHistoryCategory category, ItemHistorySearchType subCategory)
    {
        CurrentCategory = category;
        CurrentSubCategory = subCategory;
        if (!NeedFilter) return;

        var all = ItemHistoryFilterType.ChoicesOf(subCategory)[0].Filter;
        CurrentFilterType = !GetSortSaveSetting() ? all
            : IsUse ? new(UseFilterType: localData.GetValue(LocalSaveKey.ItemHistoryUseSort, all.UseFilterType))
            : new(GetFilterType: localData.GetValue(LocalSaveKey.ItemHistoryGetSort, all.GetFilterType));
    }

    public void UpdateFilter(ItemHistoryFilterType filterType, bool sortSettingSaved)
    {
        CurrentFilterType = filterType;
        if (IsUse) localData.SetValue(LocalSaveKey.ItemHistoryUseSort, filterType.UseFilterType);
        else localData.SetValue(LocalSaveKey.ItemHistoryGetSort, filterType.GetFilterType);
        localData.SetBool(SaveKey, sortSettingSaved);
    }

    /// <summary>False after a failure, which leaves the rows as they were and returns to their tab and filter.</summary>
    public async Task<bool> LoadFirstPageAsync()
    {
        var request = new HistoryRequest
        {
            Category = CurrentCategory,
            SearchType = CurrentSubCategory,
            UseItemType = CurrentFilterType.UseFilterType,
            GetItemType = CurrentFilterType.GetFilterType,
        };
        if (await LoadListAsync(request)) return true;
        if (listed == null) return false;

        CurrentCategory = listed.Category;
        CurrentSubCategory = listed.SearchType;
        CurrentFilterType = new(listed.UseItemType, listed.GetItemType);
        return false;
    }

    /// <summary>False at the end of the history, and after a failure.</summary>
    public async Task<bool> LoadNextPageAsync() => nextPage != null && await LoadListAsync(nextPage);

    public void Clear()
    {
        rows.Clear();
        listed = nextPage = null;
    }

    async Task<bool> LoadListAsync(HistoryRequest request)
    {
        var reply = await network.TryCallAsync(
            to => new UserItemEntity.UserItemEntityClient(to).GetHistoryAsync(request), repeatable: true);
        var isFirstPage = request.LastId == "";
        if (reply == null || !isFirstPage && !ReferenceEquals(request, nextPage)) return false;

        if (isFirstPage)
        {
            rows.Clear();
            listed = request;
        }
        foreach (var entry in reply.List)
        {
            var time = TimeExtention.Local(entry.Time);
            if (itemMaster.GetOrDefault(entry.ItemId) is { } item)
                rows.Add(new(item, entry.Qty, time, entry.Title, entry.SubTitle, entry.User));
        }
        nextPage = reply.LastId == "" ? null : new(request) { LastId = reply.LastId };
        return true;
    }
}
