namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;

/// <summary>Another player's lists, and the two sections of the wish tab.</summary>
public sealed partial class InventoryModel
{
    WishAndDoubleListReply othersLists = new();

    public int MaxDesireItemCount => userModel.Account.MaxCount.DesiredList;

    /// <summary>How many items the shown player desires, whatever the tabs and filters leave of them.</summary>
    public int DesireItemCount =>
        IsMyInventory ? Wishlist.DesireListCount.CurrentValue : othersLists.WishItemList.Count(wish => wish.IsDesired);

    bool IsRecommendOrder => SortingParam.SortType == ItemSortType.Recommend;

    public void SetCacheOthersList(WishAndDoubleListReply reply) => othersLists = reply;

    /// <summary>The desired items and the plain wishes of the current tab, or no section at all when it has neither.</summary>
    public List<WishCellRowData> GetWishItemRows()
    {
        SortingParam.SetType(InventoryDefine.GetItemTypes(SubCategory));
        var cells = IsMyInventory ? GetOwnWishCells() : GetOthersWishCells();
        if (cells.Count == 0) return [];

        return
        [
            new(cells.FindAll(cell => cell.IsDesireCell), IsDesireRow: true, Wishlist.DesireListCount, MaxDesireItemCount),
            new(cells.FindAll(cell => !cell.IsDesireCell)),
        ];
    }

    List<WishCellItemData> GetOwnWishCells()
    {
        var cells = sortingService.ExecuteForWish(ListWishes(), SortingParam).Select(BuildWishCell)
            .Select(cell => new WishCellItemData(cell, IsDesireCell: cell.Wished?.CurrentValue == WishType.Desire))
            .ToList();
        if (Mode == Mode.NORMAL && DesireItemCount < MaxDesireItemCount && cells.Exists(cell => !cell.IsDesireCell))
            cells.Add(new(CellItemData: null, IsDesireCell: true));
        return cells;
    }

    /// <summary>The recommended order begins with what the player could give.</summary>
    List<WishCellItemData> GetOthersWishCells()
    {
        var desired = othersLists.WishItemList.Where(wish => wish.IsDesired).Select(wish => wish.ItemId).ToHashSet();
        return
        [
            .. ListOthers(othersLists.WishItemList)
                .OrderByDescending(item => IsRecommendOrder && item.Stock > 1)
                .Select(item => new WishCellItemData(BuildWishCell(item), desired.Contains(item.Id))),
        ];
    }

    /// <summary>The recommended order of doubles begins with what the player desires, then with what the player wishes for.</summary>
    IReadOnlyList<UserItem> GetOthersItem()
    {
        if (CurrentMainCategory == MainCategory.WISH) return ListOthers(othersLists.WishItemList);
        if (CurrentMainCategory != MainCategory.DOUBLE) return [];

        var doubles = ListOthers(othersLists.DoubleItemList);
        if (!IsRecommendOrder) return doubles;

        var offered = doubles.Select(item => item.Id).ToHashSet();
        var wanted = SortedOwnWishes(desired: true).Concat(SortedOwnWishes(desired: false)).Where(item => offered.Contains(item.Id));
        return [.. wanted.Concat(doubles).DistinctBy(item => item.Id)];
    }

    IReadOnlyList<UserItem> SortedOwnWishes(bool desired) => sortingService.ExecuteForWish(
        Wishlist.WishList.Where(wish => wish.IsDesired == desired).Select(SelectFromWishDataFunc), SortingParam);

    IReadOnlyList<UserItem> ListOthers(IEnumerable<ItemInfo> entries) =>
        sortingService.ExecuteForWish(entries.Select(SelectFromOthersFunc).Where(CanBeGiven), SortingParam);

    UserItem SelectFromOthersFunc(ItemInfo entry) =>
        new() { Id = entry.ItemId, Stock = Math.Max(0, userModel.OwnItem.HavingCount(entry.ItemId)), UpdateTime = entry.AddAt };

    CellItemData BuildWishCell(UserItem item) => BuildCell(item, SideOf(item.Id));
}
