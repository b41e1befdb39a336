/*
 * Connects the catalog's screens with its model: the screens report choices, the handler has the
 * model load a list, and the screens are then told to draw it. Cells fetch their items from the
 * model by list and index through Actions. A change of tab, sub-category or filter ends in
 * ShowAsync, which redraws only after a successful load. The recent items open on a screen of
 * their own and redraw the main lists when it closes.
 */
namespace Varnel.Ostrel.Catalog;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;

using SubCategory = Varnel.Ostrel.Inventory.SubCategory;

/// <summary>Lets the player look through all items, owned or not, and wish for them.</summary>
public sealed class CatalogHandler(IAppHandlers handlers) : AbstractHandler(handlers)
{
    readonly CatalogModel model =
        new(handlers.Network, handlers.Master.Item, handlers.UserModel, handlers.Service.Sorting, handlers.LocalData);
    CatalogLayer? catalogLayer;

    CatalogCellActions Actions => new(model.GetCellData, OnSelectItem, OnToggleWish);

    /// <summary>Gifts may be opened on screens above the lists.</summary>
    Observable<UserItem> OwnedChanged => UserModel.OwnItem.AddSubject.DebounceFrame(1);

    public void OpenCatalogLayer(CatalogCategory category) => OpenCatalogAsync(category).Forget(Gone);

    async Task OpenCatalogAsync(CatalogCategory category)
    {
        // The first list is loaded before the screen opens, so a failed load opens nothing.
        if (!await model.LoadList(category)) return;

        var layer = await OpenAsync<CatalogLayer>();
        // OpenAsync may answer the layer that is already known. Its events are subscribed only
        // once, or each tap would load and open things twice; the setup below runs every time.
        if (layer != catalogLayer)
        {
            catalogLayer = layer;
            layer.ChangeCategoryObservable.SubscribeAwait(chosen => ShowAsync(model.LoadList(chosen))).AddTo(layer);
            layer.ChangeSubCategoryObservable.SubscribeAwait(ChangeSubCategoryAsync).AddTo(layer);
            layer.SelectFilterObservable.Subscribe(_ => Service.Sorting.OpenSoritngForCatalog(model.SortingParam, OnFilter)).AddTo(layer);
            layer.MoreRecentObservable.SubscribeFlow(OpenRecentItemLayerAsync).AddTo(layer);
            layer.Closing.Subscribe(_ => model.Clear()).AddTo(layer);
            OwnedChanged.Subscribe(_ => layer.UpdateMarks()).AddTo(layer);
        }

        layer.Setup(category, Actions, Master.Setting.Category);
        ShowFilter();
        ShowLists();
    }

    Task ChangeSubCategoryAsync(SubCategory subCategory) => ShowAsync(model.LoadList(model.CurrentCatalogCategory, subCategory));

    async Task ShowAsync(Task<bool> loading)
    {
        // After a failed load the lists aren't redrawn.
        if (await loading) ShowLists();
    }

    void ShowLists()
    {
        // The player may have left while the list was loading, so a layer that is gone or closing
        // is left alone.
        if (catalogLayer.Live() is not { IsClosing: false } layer) return;

        layer.UpdateCategory(
            model.CurrentCatalogCategory, model.CurrentItemCount, model.SortingParam.IsValidFilter,
            isRecentItemUIActive: model.CurrentRecentItemCount > 0);
    }

    void ShowFilter() =>
        catalogLayer.Live()?.UpdateFilterDisplay(model.SortingParam, Master.ItemObtainRoute.GetKeys(model.SortingParam.ObtainRouteFilter));

    /// <summary>The front page can't be filtered, so it gives way to all items.</summary>
    void OnFilter(ItemSortingParameter changed)
    {
        model.SortingParam = changed;
        ShowFilter();
        // Selecting the tab sends its category through ChangeCategoryObservable, which loads the
        // list with the new filter; loading here as well would do it twice. Other categories keep
        // their tab and reload in place.
        if (model.CurrentCatalogCategory == CatalogCategory.TOP) catalogLayer.Live()?.SelectCategory(CatalogCategory.ALL);
        else ShowAsync(model.LoadList()).Forget(Gone);
    }

    async Task OpenRecentItemLayerAsync()
    {
        // The recent items are loaded with the front page's list, so that list is loaded again
        // first.
        if (!await model.LoadList(CatalogCategory.TOP)) return;

        var layer = await OpenAsync<CatalogRecentItemLayer>();
        layer.Setup(model.CurrentRecentItemCount, Actions, onClose: ShowLists);
        OwnedChanged.Subscribe(_ => layer.UpdateMarks()).AddTo(layer);
    }

    void OnSelectItem(CatalogListType listType, int index)
    {
        // The index may no longer have an item behind it; then the tap does nothing.
        if (model.GetCellData(listType, index)?.Master.Id is not { Length: > 0 } id) return;

        Service.ItemDetail.Open(id, allowGotoShop: true);
        // What is opened from the DEBUG list isn't remembered among the recent items.
        if (model.CurrentCatalogCategory != CatalogCategory.DEBUG) model.AddRecentItem(id);
    }

    void OnToggleWish(CatalogListType listType, int index)
    {
        if (model.GetCellData(listType, index) is { } cell) UserModel.Wishlist.ToggleWish(cell.Master.Id);
    }
}
