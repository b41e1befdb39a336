/*
 * Shows one theme of the model in a row whose height depends on its items. The list asks
 * GetTotalHeight for the length before or apart from filling a row, and UpdateData sets the same
 * height on the row itself, so both must count the same parts. HasHeading is shared by the
 * measuring and the showing for that reason.
 */
namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Proto;

/// <summary>A theme's name, a mark when the player has all of it, and its items: what is worn, then what stands in the room.</summary>
public sealed class InventoryThemeBundle : Component, IListItem
{
    [FromTemplate] Box themeTitle = null!;
    [FromTemplate] Label themeNameText = null!;
    [FromTemplate] Node completeObject = null!;
    [FromTemplate] Box fashionHeading = null!;
    [FromTemplate] InventoryCellGrid fashionGrid = null!;
    [FromTemplate] Box potHeading = null!;
    [FromTemplate] InventoryCellGrid potGrid = null!;

    InventoryModel model = null!;
    InventoryCellActions actions = null!;

    public void Initialize(InventoryModel model, InventoryCellActions actions)
    {
        this.model = model;
        this.actions = actions;
    }

    /// <summary>
    /// InventoryThemeLayout calls this on the template, so it works from its arguments and not from
    /// the fields that Initialize sets. A group without items adds nothing.
    /// </summary>
    public float GetTotalHeight(ThemeRow row, InventoryModel model) =>
        themeTitle.Rect.Height
        + (HasHeading(row.Fashion, model) ? fashionHeading.Rect.Height : 0) + fashionGrid.HeightOf(row.Fashion.Length)
        + (HasHeading(row.Pot, model) ? potHeading.Rect.Height : 0) + potGrid.HeightOf(row.Pot.Length);

    public bool UpdateData(int index)
    {
        // An index without a theme shows no row; the layout gives it length 0 to match.
        if (model.GetDisplayTheme(index) is not { } row) return false;

        themeNameText.Text = row.Theme.Name;
        // The first store alone decides about the mark, and a theme without stores gets none.
        completeObject.Active = row.Theme.StoreList is [var store, ..] && model.IsCompleteTheme(store.Id);
        Show(fashionHeading, fashionGrid, row.Fashion);
        Show(potHeading, potGrid, row.Pot);
        Box.Grow = Box.Grow with { Y = GetTotalHeight(row, model) };
        Layout.Now(Box);
        return true;
    }

    /// <summary>
    /// Headings tell the two groups apart, which is needed only where both can appear, under
    /// THEME_ALL.
    /// </summary>
    static bool HasHeading(UserItem[] items, InventoryModel model) =>
        items.Length > 0 && model.GetCurrentThemeViewCategory() == SubCategory.THEME_ALL;

    void Show(Node heading, InventoryCellGrid grid, UserItem[] items)
    {
        heading.Active = HasHeading(items, model);
        grid.Node.Active = items.Length > 0;
        grid.Fill(items.Length, index => model.SelectFunc(items[index]), actions);
    }
}
