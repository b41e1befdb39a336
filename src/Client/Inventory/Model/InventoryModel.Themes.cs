namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;

/// <summary>The items of the current tab, grouped by their themes.</summary>
public sealed partial class InventoryModel
{
    readonly Dictionary<SubCategory, InventoryItemThemeModel> themeModels = new()
    {
        [SubCategory.THEME_ALL] =
            new(userModel, masterHandler, sortingService, [ItemCategory.Fashion, ItemCategory.PelorinPerfume, ItemCategory.Pot]),
        [SubCategory.FASHION_ALL] = new(userModel, masterHandler, sortingService, [ItemCategory.Fashion, ItemCategory.PelorinPerfume]),
        [SubCategory.POT_ALL] = new(userModel, masterHandler, sortingService, [ItemCategory.Pot]),
    };

    Task themeBuild = Task.CompletedTask;

    /// <summary>The theme list has a sort order of its own, and shares its filters with the plain lists.</summary>
    public ItemSortingParameter CurrentThemeSortingParam { get; set; } = new() { SortType = ItemSortType.Release };

    /// <summary>Fixes the theme list to one of its three tabs; any other value leaves the choice to the player.</summary>
    public SubCategory ItemCategoryFilterForTheme { get; init; }

    public bool IsItemCategoryFilterForTheme => themeModels.ContainsKey(ItemCategoryFilterForTheme);

    InventoryItemThemeModel Themes => themeModels.GetValueOrDefault(GetCurrentThemeViewCategory()) ?? themeModels[SubCategory.THEME_ALL];

    public SubCategory GetCurrentThemeViewCategory() => IsItemCategoryFilterForTheme ? ItemCategoryFilterForTheme : SubCategory;

    /// <summary>Groups the current tab's items and gives the number of themes. Builds run one at a time, in the order asked for.</summary>
    public Task<int> InitThemeItem()
    {
        var build = BuildThemesAsync(themeBuild);
        themeBuild = build;
        return build;
    }

    /// <summary>Takes the present sort setting. Null if turning the themes round wasn't enough, and they must be built anew.</summary>
    public int? TryTurnThemes()
    {
        if (CurrentMainCategory == MainCategory.WISH || !themeBuild.IsCompleted) return null;

        Themes.ThemeSortingParam = new(CurrentThemeSortingParam);
        return Themes.TryTurnThemes(Themes.ThemeSortingParam);
    }

    public ThemeRow? GetDisplayTheme(int index) => Themes.GetRow(index);

    public bool IsCompleteTheme(string storeId) => Themes.IsCompleteTheme(storeId);

    async Task<int> BuildThemesAsync(Task earlier)
    {
        // Its failure is reported to whoever asked for it.
        if (!earlier.IsCompleted) await Wait.Until(() => earlier.IsCompleted);

        // The theme model applies the player's filters itself, some of them to whole themes.
        var items = GetOwnUserItem();
        var isWish = CurrentMainCategory == MainCategory.WISH || Mode == Mode.SELECT_DESIRE;
        return await Themes.BuildAsync(CurrentThemeSortingParam, items, isWish, SelectFromWishDataFunc);
    }
}
