namespace Varnel.Ostrel.Dressup;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;

/// <summary>
/// What the editors of outfits and of the room have in common. They list the player's items outside the cloak, and those tried on.
/// </summary>
/// <param name="lastOpenTime">Items got after this time, in Unix milliseconds, are new.</param>
public abstract partial class EditorItemModel<T>(
    IUserModel userModel, MasterHandler masterHandler, ItemSortingService sortingService, ICoordBook book, ItemCategory[] categories,
    long lastOpenTime)
    : ItemThemeModel<T>(userModel, masterHandler, sortingService, categories), IDressupCoordModel where T : IDisplayItem
{
    /// <summary>Where a try-on returns to.</summary>
    public SceneType OnBackScene => tryOnData.OnBackScene;

    public ItemSortingParameter SortingParam { get; set; } = new(categories);
    public override ItemSortingParameter ThemeSortingParam { get; set; } = new(ItemSortType.Release, categories);

    /// <summary>The new items outside the cloak, or those tried on.</summary>
    protected IEnumerable<string> MarkedIds =>
        IsTryOn() ? tryOnData.TryOnItemIds : userModel.OwnItem.AllItems.Where(item => IsNew(item) && IsView(item)).Select(item => item.Id);

    public void SetTryOnData(TryOnData data)
    {
        tryOnData = data;
        lastOpenTime = TimeUtility.GetCurrentUnixTimestampMillis();
    }

    public virtual bool IsTryOnItem(string id) => tryOnData.TryOnItemIds.Contains(id);

    public bool IsPresentItem(string id) => tryOnData.TryOnPresentIds.Contains(id);

    public bool IsFavorite(string id) => userModel.Wishlist.IsFavorite(id);

    /// <summary>Groups the items outside the cloak by their themes and gives the number of those.</summary>
    public Task<int> GetThemeDisplayItemsCountExceptCloakItem(ItemSortingParameter sortParam) =>
        GetThemeItems(sortParam, userModel.OwnItem.AllItems.Where(IsView));

    /// <summary>An empty theme stands for one that isn't there, or whose items are all in the cloak.</summary>
    public ThemeGroup<T> GetDisplayThemeExceptCloakItem(int index)
    {
        if (GetDisplayTheme(index) is not var (theme, items)) return new(new(), []);

        var shown = Array.FindAll(items, item => IsTryOnItem(item.Id) || IsView(userModel.OwnItem.GetOrDefault(item.Id)));
        return new(shown.Length > 0 ? theme : new(), shown);
    }

    protected bool IsNew(UserItem item) => !IsTryOn() && item.Stock > 0 && item.UpdateTime > lastOpenTime;

    /// <summary>The items that pass the filters, in their order.</summary>
    protected IEnumerable<UserItem> Listed()
    {
        var owned = userModel.OwnItem.AllItems;
        var items = IsTryOn()
            ? sortingService.ExecuteForTryOn(owned, tryOnData.TryOnItemIds, tryOnData.TryOnPresentIds, SortingParam)
            : sortingService.Execute(owned, SortingParam);
        return items.Where(item => IsView(item) || tryOnData.TryOnItemIds.Contains(item.Id));
    }

    static bool IsView(UserItem? item) => item is { IsInsideCloak: false, Stock: > 0 };
}
