namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>The themes of one theme tab. It keeps records only: cells are built for the themes in view.</summary>
public sealed class InventoryItemThemeModel(IUserModel user, MasterHandler master, ItemSortingService sorting, ItemCategory[] categories)
    : ItemThemeModel<InventoryItemThemeModel.Entry>(user, master, sorting, categories)
{
    bool knowsCompleteThemes;

    public override ItemSortingParameter ThemeSortingParam { get; set; } = new();

    /// <summary>Groups the items and gives the number of themes.</summary>
    public async Task<int> BuildAsync(ItemSortingParameter param, IEnumerable<UserItem> items, bool isWish, Func<ItemInfo, UserItem> ofWish)
    {
        if (!knowsCompleteThemes)
        {
            await CreateThemeCompleteList();
            knowsCompleteThemes = true;
            // With many items, this step and the next are too much for one frame.
            await Wait.Frames(1);
        }

        ThemeSortingParam = new(param);
        return await GetThemeItemsForTheme(ThemeSortingParam, items, isWish, ofWish);
    }

    public ThemeRow? GetRow(int index) => GetDisplayTheme(index) is var (theme, entries)
        ? new(theme, Records(entries, isPot: false), Records(entries, isPot: true))
        : null;

    protected override Entry CreateDisplayItem(UserItem item, ClientItemMst master, (bool, bool) enableFrame) =>
        new(item, master.Category == ItemCategory.Pot);

    static UserItem[] Records(Entry[] entries, bool isPot) => [.. entries.Where(entry => entry.IsPot == isPot).Select(entry => entry.Item)];

    public readonly record struct Entry(UserItem Item, bool IsPot) : IDisplayItem
    {
        public string Id => Item.Id;
    }
}
