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
    /// <param name="fromTop">Without it the list stays where it is.</param>
    public async Task UpdateListAsync(bool onlySorting = false, bool fromTop = true)
    {
        var rebuild = ++rebuilds;
        if (model.InventoryCategory == InventoryCategory.THEME)
        {
            var count = (onlySorting ? model.TryTurnThemes() : null) ?? await model.InitThemeItem();
            if (rebuild == rebuilds && layer.Live() != null) Show(layer.ThemeListLayout, count, fromTop);
        }
        else if (ListsWishes && layer.WishListLayout is { } wishes)
        {
            wishRowSource = model.GetWishItemRows();
            Show(wishes, wishRowSource.Count, fromTop);
        }
        else
        {
            model.UpdateCellDatas();
            Show(layer.ListLayout, model.CellDataCount, fromTop);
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
        if (shown == layer.ThemeListLayout) UpdateListAsync(fromTop: false).Forget(layer.Gone);
    }

    /// <summary>Wishes that were taken back stay on the list until then, so that the player can make them again.</summary>
    public void AddNewWishes()
    {
        if (model.HasNewWishes) UpdateListAsync(fromTop: false).Forget(layer.Gone);
    }

    void Show(AbstractInventoryLayout list, int count, bool fromTop)
    {
        if (shown != list) shown?.Node.Active = false;
        shown = list;
        list.Node.Active = true;
        layer.Arrange();
        if (fromTop) list.UpdateList(count);
        else list.UpdateListElement(count);
    }
}
