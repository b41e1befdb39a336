/*
 * Connects the history page and its filter sheet to the model. Each change of tab or filter first
 * updates the model and then loads the first page, because the request is built from the model's
 * current state; scrolling past the end loads the next page. All loads end in ShowAsync, which
 * draws the outcome. The layer field is set only while a page is listened to, so a load that ends
 * after closing has nothing to draw on.
 */
namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Proto;

/// <summary>Shows what the player has obtained, given away and used.</summary>
public sealed class ItemHistoryHandler(IAppHandlers handlers) : AbstractHandler(handlers)
{
    readonly ItemHistoryModel model = new(handlers.Network, handlers.Master.Item, handlers.LocalData);
    readonly Signal<string> openProfileSubject = new();
    ItemHistoryLayer? layer;

    /// <summary>The code of a player whose row was tapped.</summary>
    public Observable<string> OpenProfileObservable => openProfileSubject;

    public void Open(
        ItemHistoryCategory defaultCategory = ItemHistoryCategory.Item,
        ItemHistorySearchType defaultSubCategory = ItemHistorySearchType.Get) =>
        OpenHistoryAsync(defaultCategory, defaultSubCategory).Forget(Gone);

    /// <summary>A gift has been sent, which an open list of the items that went shows.</summary>
    public void SendPresent()
    {
        // Other tabs need no refresh, as entering one loads its first page anew. The list keeps
        // its scroll position here, since the player hasn't asked for a change.
        if (layer != null && model is { CurrentCategory: ItemHistoryCategory.Item, CurrentSubCategory: ItemHistorySearchType.Use })
            ShowAsync(model.LoadFirstPageAsync(), fromTop: false).Forget(Gone);
    }

    async Task OpenHistoryAsync(ItemHistoryCategory category, ItemHistorySearchType subCategory)
    {
        var opened = await OpenAsync<ItemHistoryLayer>();
        opened.ShowTabs(category, subCategory);
        // If the page that is already listened to comes back, listening again would run each
        // handler twice per click.
        if (opened != layer) Listen(opened);
        opened.ShowHeader(Service.Header, GlobalHeader.SHOWTYPE.VoziAndZorido);
        await ChangeTabAsync(category, subCategory);
    }

    void Listen(ItemHistoryLayer opened)
    {
        layer = opened;
        // The other row's tab is read from the model at the time of the click, so a change in one
        // row keeps the choice in the other.
        opened.CategoryChosen.SubscribeAwait(category => ChangeTabAsync(category, model.CurrentSubCategory)).AddTo(opened);
        opened.SubCategoryChosen.SubscribeAwait(subCategory => ChangeTabAsync(model.CurrentCategory, subCategory)).AddTo(opened);
        opened.MoreWanted.SubscribeFlow(() => ShowAsync(model.LoadNextPageAsync(), fromTop: false)).AddTo(opened);
        opened.FilterClicked.SubscribeFlow(OpenFilterAsync).AddTo(opened);
        opened.ListLayout.ItemTapped.Subscribe(row => Service.ItemDetail.Open(row.ItemMst.Id, row.Qty, allowGotoShop: false)).AddTo(opened);
        opened.ListLayout.ProfileTapped.Subscribe(openProfileSubject.Raise).AddTo(opened);
        opened.Closing.Subscribe(_ => OnClose()).AddTo(opened);
    }

    void OnClose()
    {
        layer = null;
        model.Clear();
    }

    Task ChangeTabAsync(ItemHistoryCategory category, ItemHistorySearchType subCategory)
    {
        model.UpdateCategory(category, subCategory);
        return ShowAsync(model.LoadFirstPageAsync(), fromTop: true);
    }

    async Task OpenFilterAsync()
    {
        var filter = await OpenAsync<ItemHistoryFilterLayer>();
        filter.Setup(model.CurrentSubCategory, model.CurrentFilterType, model.GetSortSaveSetting());
        filter.Applied.Subscribe(choice =>
        {
            filter.Close();
            model.UpdateFilter(choice.Filter, choice.Remember);
            ShowAsync(model.LoadFirstPageAsync(), fromTop: true).Forget(Gone);
        }).AddTo(filter);
    }

    async Task ShowAsync(Task<bool> loading, bool fromTop)
    {
        // After a failed first page the model is back at the tab of the rows still listed, so the
        // marks must follow: if Use is tapped while Get is listed and the call fails, Get is
        // marked again. With no page ever loaded there is nothing to return to, and the screen
        // closes.
        if (await loading) layer?.UpdateItemHistory(model, fromTop);
        else if (model.IsLoaded) layer?.ShowTabs(model.CurrentCategory, model.CurrentSubCategory);
        else layer?.Close();
    }
}
