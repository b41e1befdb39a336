namespace Varnel.Ostrel.Inventory;

/// <summary>Shows the one of the three lists that fits the model's tabs, and keeps it up to date.</summary>
public sealed class InventoryListHandler
{
    readonly InventoryModel model;
    readonly AbstractInventoryLayer layer;
    List<WishCellRowData> wishRowSource = [];
    AbstractInventoryLayout? shown;
    int rebuilds;

    public InventoryListHandler(InventoryModel model, AbstractInventoryLayer layer, InventoryCellActions actions)
    {
        this.model = model;
        this.layer = layer;
        layer.ListLayout.Setup(model, actions);
        layer.ThemeListLayout.Setup(model, actions);
        layer.WishListLayout?.Setup(index => wishRowSource.ElementAtOrDefault(index) ?? new([]), model, actions);
    }

    bool ListsWishes => model is { CurrentMainCategory: MainCategory.WISH, Mode: not Mode.SELECT_DESIRE };

    /// <summary>Lists the current tab anew, from its top.</summary>
    /// <param name="onlySorting">Nothing but the sort setting has changed, so that the themes may need no more than a new order.</param>
    public void UpdateList(bool onlySorting = false) => UpdateListAsync(onlySorting).Forget(layer.Gone);

    /// <inheritdoc cref="UpdateList"/>
    public async Task UpdateListAsync(bool onlySorting = false)
    {
        var rebuild = ++rebuilds;
        if (model.InventoryCategory == InventoryCategory.THEME)
        {
            if (!onlySorting || model.IsThemeSortChange(out var count)) count = await model.InitThemeItem();
            if (rebuild == rebuilds && layer.Live() != null) Show(layer.ThemeListLayout, count);
        }
        else if (ListsWishes && layer.WishListLayout is { } wishes)
        {
            wishRowSource = model.GetWishItemRows();
            Show(wishes, wishRowSource.Count);
        }
        else
        {
            model.UpdateCellDatas();
            Show(layer.ListLayout, model.CellDataCount);
        }
    }

    /// <summary>Shows the cells' marks anew. The list stays where it is.</summary>
    public void UpdateListElement()
    {
        if (shown is InventoryWishLayout)
        {
            wishRowSource = model.GetWishItemRows();
            shown.UpdateListElement(wishRowSource.Count);
        }
        else shown?.UpdateListElement();

        // A new mark may keep an item from passing the filters, or a wish from being one.
        if (shown == layer.ThemeListLayout) RegroupAsync().Forget(layer.Gone);
    }

    /// <summary>Wishes that were taken back stay on the list until then, so that the player can make them again.</summary>
    public void AddNewWishes()
    {
        if (shown is InventoryWishLayout && IdsOf(model.GetWishItemRows()).Except(IdsOf(wishRowSource)).Any()) UpdateListElement();
    }

    static IEnumerable<string?> IdsOf(List<WishCellRowData> rows) =>
        rows.SelectMany(row => row.CellItemDataList).Select(cell => cell.CellItemData?.Id);

    async Task RegroupAsync()
    {
        var rebuild = rebuilds;
        var count = await model.InitThemeItem();
        if (rebuild == rebuilds && layer.Live() != null) layer.ThemeListLayout.UpdateListElement(count);
    }

    void Show(AbstractInventoryLayout list, int count)
    {
        if (shown != list) shown?.Node.Active = false;
        shown = list;
        list.Node.Active = true;
        layer.Arrange();
        list.UpdateList(count);
    }
}
