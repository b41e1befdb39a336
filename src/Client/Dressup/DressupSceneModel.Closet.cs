/*
 * Turns the player's items into the cells of the closet. GetDisplayItems sets the shared
 * SortingParam for the chosen list, Listed applies it, Cells decides which master items each
 * result stands for, and CreateDisplayItem fills in the marks. Since hair is owned as a set but
 * worn in parts, filters, stock and ownership go by the set, while cells and worn copies may go by
 * the part.
 */
namespace Varnel.Ostrel.Dressup;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

// What the closet's lists show. The player owns hair as sets and wears it as their parts.
public sealed partial class DressupSceneModel
{
    /// <summary>
    /// The filter for the accessory tab's list without a detail, worked out once from the enum.
    /// </summary>
    static readonly ItemType[] CommonAccessories = [.. Enum.GetValues<ItemType>().Where(type => type.IsCommonLayeringAccessory())];

    /// <summary>
    /// Kept apart from SortingParam, so listing the worn items leaves the player's own filters as
    /// they are.
    /// </summary>
    readonly ItemSortingParameter wearingSortingParam = new(ItemSortType.ItemType, [ItemCategory.Fashion])
    {
        Ascending = true,
        TypeFilter = [.. Enum.GetValues<ItemType>().Where(type => type.IsFashionType() && !type.IsFaceType())],
    };

    /// <summary>
    /// Changes SortingParam as it goes, and the settings stay in force for later readers until the
    /// next call.
    /// </summary>
    public DisplayItem[] GetDisplayItems(MainCategory mainCategory, DetailCategory detailCategory)
    {
        var type = detailCategory.ToItemType();
        SortingParam.FavoriteItemFilter = mainCategory == MainCategory.FAVORITES;
        // A filter for front hair would find nothing among owned sets, so both part lists ask for
        // Hair and leave it to Cells to pick the part.
        SortingParam.SetType(type switch
        {
            ItemType.None when mainCategory == MainCategory.ACCESSORY => CommonAccessories,
            ItemType.FrontHair or ItemType.BackHair => [ItemType.Hair],
            _ => [type],
        });
        // Only these two tabs mix clothes and perfumes.
        SortingParam.SetCategory(mainCategory switch
        {
            MainCategory.ALL or MainCategory.FAVORITES => ClosetCategories,
            MainCategory.PERFUME => [ItemCategory.PelorinPerfume],
            _ => [ItemCategory.Fashion],
        });
        return
        [
            .. Listed().SelectMany(
                item => Cells(item.Id, mainCategory, type), (item, master) => CreateDisplayItem(item, master, (true, true))),
        ];
    }

    /// <summary>Worn items without the face, in the order of their types.</summary>
    public DisplayItem[] GetWearingDisplayItems(IEnumerable<string> ids, (bool First, bool Second) enableFrame) =>
    [
        .. sortingService.ExecuteForItemIdsWithMyLockStatus(ids, wearingSortingParam)
            .Select(master => CreateDisplayItem(item: null, master, enableFrame)),
    ];

    /// <summary>The copies of an item that no avatar wears, and those owned. A part counts by its set.</summary>
    public (int Free, int Stock) CalcHaveCount(string id, IReadOnlyDictionary<int, DressupAvorin> avatars)
    {
        // The set is tried first, so the id of a front hair leads to the stock of its set; an id
        // without a set stands for itself.
        if ((ItemMaster.SetItemGetOrDefault(id) ?? ItemMaster.GetOrDefault(id)) is not { } master) return (0, 0);
        if (userModel.OwnItem.GetOrDefault(master.Id) is not { Stock: var stock }) return (0, 0);

        // Worn copies are counted by the given id. One avatar can wear several of the same fashion
        // item, hence the sum, but has only one perfume. With a stock of 3 and one copy on each
        // avatar, the result is (1, 3).
        var worn = master.Category switch
        {
            ItemCategory.Fashion => avatars.Values.Sum(avatar => avatar.Wearing.ToIds().Count(wornId => wornId == id)),
            ItemCategory.PelorinPerfume => avatars.Values.Count(avatar => avatar.Coordinate.PerfumeId == id),
            _ => 0,
        };
        // More can be worn than owned, as when both avatars wear an item with a stock of 1: that
        // gives (0, 1), not -1.
        return (Math.Max(stock - worn, 0), stock);
    }

    /// <summary>The categories that hold new items, or those tried on.</summary>
    public IEnumerable<DetailCategory> GetNewTypes() =>
        MarkedIds.Select(ItemMaster.GetItemType).Where(type => type == ItemType.Perfume || type.IsFashionType())
            .Select(type => type == ItemType.Perfume ? DetailCategory.Perfume : type.ToDetailCategory()).Distinct();

    /// <summary>The palette of a face part; null if it has none.</summary>
    public IReadOnlyDictionary<int, Color[]>? GetColorList(DetailCategory category) =>
        category.ToItemType().TryParseAvorinColorType(out var kind) ? AvorinDef.GetColorList(kind) : null;

    /// <summary>
    /// Worn items come without a UserItem and so are never marked as new.
    /// </summary>
    protected override DisplayItem CreateDisplayItem(UserItem? item, ClientItemMst master, (bool, bool) enableFrame) =>
        new(master.Id, CharacterCreateMode)
        {
            type = master.Type,
            category = master.Category,
            rarity = master.Rarity,
            attributes = master.Attributes,
            isNew = item != null && IsNew(item),
            enableFrame = enableFrame,
            isSample = IsTryOnItem(master.Id),
            isGet = IsOwned(master),
            isFavorite = IsFavorite(master.Id),
            isPresentItem = IsPresentItem(master.Id),
        };

    /// <summary>An item gives one cell. A hair set gives its part in a list of parts, and itself with both among favourites.</summary>
    IEnumerable<ClientItemMst> Cells(string id, MainCategory tab, ItemType listed)
    {
        // An id that the master data doesn't know gives no cell.
        if (ItemMaster.GetOrDefault(id) is not { } master) return [];
        if (master.Type != ItemType.Hair) return [master];

        // Parts missing from the master data are dropped here.
        var parts = master.SetItemIds.Select(ItemMaster.GetOrDefault).OfType<ClientItemMst>();
        // A set with a front and a back gives three cells, as each of them can be a favourite by
        // itself.
        if (tab == MainCategory.FAVORITES) return [master, .. parts];
        // The front hair list takes the set's first front part, or nothing if it has none; other
        // lists show the set as one cell.
        return listed is ItemType.FrontHair or ItemType.BackHair ? parts.Where(part => part.Type == listed).Take(1) : [master];
    }

    bool IsOwned(ClientItemMst master)
    {
        // A hair part without a set counts as not owned.
        var owned = master.Type is ItemType.FrontHair or ItemType.BackHair ? ItemMaster.SetItemGetOrDefault(master.Id) : master;
        return owned != null && userModel.OwnItem.HavingCount(owned.Id) > 0;
    }
}
