/*
 * Holds an array of master items for each list type and answers cells from it by index. LoadList
 * settles the category and its item types, then replaces the ITEM list; for the front page it
 * first fetches the picks and rereads the recent ids. Ownership and wishes aren't kept in the
 * lists, but looked up for each cell in GetCellData. After Clear the counts are 0, and the next
 * front page asks the server again.
 */
namespace Varnel.Ostrel.Catalog;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

using SubCategory = Varnel.Ostrel.Inventory.SubCategory;

/// <summary>The catalog's lists: all items of a tab, the server's picks, and what the player has looked at.</summary>
public sealed class CatalogModel(
    INetworkHandler network, IItemMasterHolder items, IUserModel user, ItemSortingService sortingService, UserPrefs localData)
{
    static readonly CatalogListType[] PickUps = [CatalogListType.PICKUP_TOP, CatalogListType.PICKUP_FASHION, CatalogListType.PICKUP_POT];

    /// <summary>Cells are made when they are shown, so a long list costs only its sorting.</summary>
    readonly Dictionary<CatalogListType, IReadOnlyList<ClientItemMst>> lists = [];

    /// <summary>
    /// The sub-category last chosen for each tab, so that a tab comes back as it was left. It is a
    /// copy because Define's own table is shared and has to keep the defaults.
    /// </summary>
    Dictionary<CatalogCategory, SubCategory> currentSubCategory = new(Define.FirstSubCategories);

    public CatalogCategory CurrentCatalogCategory { get; private set; }
    public int CurrentItemCount => CountOf(CatalogListType.ITEM);
    public int CurrentRecentItemCount => CountOf(CatalogListType.RECENT);

    public ItemSortingParameter SortingParam { get; set; } =
        sortingService.GetSavedParameter(FilterUsingScene.Catalog, new() { SortType = ItemSortType.Release });

    CatalogRecentItem Recent => localData.GetValue<CatalogRecentItem>(LocalSaveKey.CatalogRecentItem, null) ?? new();

    public Task<bool> LoadList() => LoadList(CurrentCatalogCategory);

    public Task<bool> LoadList(CatalogCategory category, SubCategory subCategory)
    {
        currentSubCategory[category] = subCategory;
        return LoadList(category);
    }

    /// <summary>False if the front page's picks couldn't be loaded, and then nothing has changed. No other tab asks the server.</summary>
    public async Task<bool> LoadList(CatalogCategory category)
    {
        if (category == CatalogCategory.TOP)
        {
            if (!await LoadPickUpsAsync()) return false;

            lists[CatalogListType.RECENT] = Known(Recent.recentItems);
        }

        CurrentCatalogCategory = category;
        // The types are set first, because the same parameter object goes into the sorting on the
        // next line.
        SortingParam.SetType(Define.GetItemTypes(category, currentSubCategory.GetValueOrDefault(category)));
        lists[CatalogListType.ITEM] = sortingService.ExecuteWithMyLockStatus(items.Settings, SortingParam);
        return true;
    }

    /// <summary>
    /// Null if the list isn't loaded or the index lies outside it: in a list of 3, both -1 and 3
    /// give null. Ownership is counted at each call, so refilling a cell renews its mark.
    /// </summary>
    public CellItemData? GetCellData(CatalogListType listType, int index) =>
        lists.GetValueOrDefault(listType)?.ElementAtOrDefault(index) is { } master
            ? new(master, IsOwnItem: user.OwnItem.HavingCount(master.Id) > 0, user.Wishlist.GetWishedProperty(master.Id))
            : null;

    /// <summary>The list shows it when the front page is next loaded.</summary>
    public void AddRecentItem(string id)
    {
        // Recent asks the store at each read and may answer a new object, so one instance is held,
        // changed and written back.
        var recent = Recent;
        recent.AddRecentItem(id);
        localData.SetValue(LocalSaveKey.CatalogRecentItem, recent);
    }

    public void Clear()
    {
        lists.Clear();
        currentSubCategory = new(Define.FirstSubCategories);
        CurrentCatalogCategory = CatalogCategory.None;
        SortingParam = sortingService.GetSavedParameter(FilterUsingScene.Catalog, defaultValue: null);
        SortingParam.SortType = ItemSortType.Release;
    }

    int CountOf(CatalogListType listType) => lists.GetValueOrDefault(listType)?.Count ?? 0;

    /// <summary>
    /// Drops ids that the master doesn't know, since OfType skips nulls, and keeps the others in
    /// order. Of a, x, b with x unknown, b gets index 1.
    /// </summary>
    ClientItemMst[] Known(IEnumerable<string> ids) => [.. ids.Select(items.GetOrDefault).OfType<ClientItemMst>()];

    async Task<bool> LoadPickUpsAsync()
    {
        // One filled row is enough to skip the request until Clear. If all three came back empty,
        // the next visit asks again.
        if (PickUps.Any(list => CountOf(list) > 0)) return true;
        if (await network.TryCallAsync(to => new Item.ItemClient(to).GetPickupItemAsync(new Empty())) is not { } reply) return false;

        lists[CatalogListType.PICKUP_TOP] = Known(reply.TopIdList);
        lists[CatalogListType.PICKUP_FASHION] = Known(reply.FashionIdList);
        lists[CatalogListType.PICKUP_POT] = Known(reply.PotIdList);
        return true;
    }
}
