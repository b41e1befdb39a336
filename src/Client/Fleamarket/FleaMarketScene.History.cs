/*
 * Runs the history screen from its first load until it closes. OpenItemHistory loads the rows,
 * opens the layer, wires its events and then waits for the closing, after which it resets the
 * model's history and gives its header back. Tab changes, sorting, blocked users and removed
 * favourites lead to ReloadHistory, which keeps the layer's tabs and the model's rows in step.
 * Visits started from a row leave for another store.
 */
namespace Varnel.Ostrel.Fleamarket;

// The history of sales, purchases and stores.
partial class FleaMarketScene
{
    async Task OpenItemHistory(FleaMarketHistoryTabs tabs)
    {
        // The rows come before the layer, so a failed load opens nothing.
        if (!await model.LoadItemHistoryAsync(tabs).WaitAsync(Left)) return;
        // Checked after the wait, since another call may have opened the history in the meantime.
        if (LayerHandler.Find<FleaMarketItemHistoryLayer>() is not null) return;

        var history = await OpenAsync<FleaMarketItemHistoryLayer>();
        history.Setup(model, tabs);
        history.TabsChanged.Subscribe(_ => ReloadHistory(history).Forget(Left)).AddTo(stay!);
        history.MoreWanted.Subscribe(_ => LoadMoreHistory(history).Forget(Left)).AddTo(stay!);
        history.SortingClicked.SubscribeFlow(() => OpenStoreSortingLayer(history)).AddTo(stay!);
        history.CreateNoteClicked.SubscribeFlow(OpenNote).AddTo(stay!);
        history.RandomVisitClicked.SubscribeFlow(() => VisitNextShop(FleaMarketVisitType.Random)).AddTo(stay!);
        history.List.VisitTapped.SubscribeFlow(store => VisitListedStore(store.User.Mycode, history.Tabs.IsFavourites)).AddTo(stay!);
        history.List.DropDownTapped.SubscribeFlow(store => OpenFavouriteStoreDropDown(history, store.User.Mycode)).AddTo(stay!);
        history.List.ItemTapped.Subscribe(sale => Service.ItemDetail.Open(sale.ItemMst!.Id, sale.Qty, allowGotoShop: false)).AddTo(history);
        history.List.ProfileTapped.Subscribe(code => content.Profile.Open(code)).AddTo(history);
        content.UserRelation.BlockUserObservable.Subscribe(_ => ReloadHistory(history).Forget(Left)).AddTo(history);
        TimeUtility.GetNewDayObservable().Subscribe(_ =>
        {
            model.ResetSellLimit();
            history.UpdateList();
        }).AddTo(history);

        // The history has a header of its own while it is open. This method stays suspended below
        // until the layer closes, and then releases that same header.
        var header = await CreateContentHeader();
        await history.WaitClosingAsync(Left);
        model.ResetItemHistory();
        Service.Header.ReleaseHeader(header, force: false);
    }

    /// <summary>Without its rows a tab goes back to the one before, and can be tapped again. Answers whether they came.</summary>
    async Task<bool> ReloadHistory(FleaMarketItemHistoryLayer history)
    {
        // Waiting with the layer's own token keeps a late reply from touching a history that has
        // closed.
        var isLoaded = await model.LoadItemHistoryAsync(history.Tabs).WaitAsync(history.Gone);
        if (isLoaded) history.UpdateList();
        else if (model.CurrentHistoryTabs is { } shown) history.ShowTabs(shown);
        return isLoaded;
    }

    async Task LoadMoreHistory(FleaMarketItemHistoryLayer history)
    {
        if (await model.LoadMoreItemHistoryAsync().WaitAsync(history.Gone)) history.UpdateList();
    }

    /// <summary>A store that lists nothing can't be entered; the player stays in the history.</summary>
    async Task VisitListedStore(string mycode, bool fromFavourites)
    {
        if (await model.LoadStoreInfoAsync(mycode).WaitAsync(Left) is not { } store) return;

        // A favourite who isn't a friend is visited as Random; that the visit came from the
        // favourites travels separately in the last argument.
        GotoFleaMarketScene(store, store.User.IsFriend ? FleaMarketVisitType.Friend : FleaMarketVisitType.Random, fromFavourites);
    }

    async Task OpenFavouriteStoreDropDown(FleaMarketItemHistoryLayer history, string mycode)
    {
        var menu = await OpenAsync<FleaMarketFavouriteStoreDropDownLayer>();
        menu.RemoveFavouriteChosen.SubscribeFlow(() => OpenRemoveFavouriteConfirmPopup(history, mycode)).AddTo(stay!);
    }

    async Task OpenRemoveFavouriteConfirmPopup(FleaMarketItemHistoryLayer history, string mycode)
    {
        const string Question = "お店のお気に入りを<line-height=40>\n解除しますか？";
        if (!await AskAsync(Question, yes: "解除する", colors: PopupLayer.SelectButtonType.GreenWhite)) return;

        var isRemoved = await model.SetFavouriteStoreAsync(mycode, isFavourite: false).WaitAsync(Left);
        // The store behind the history may be the very one removed, and its mark must then go out
        // too.
        if (isRemoved && mycode == model.Mycode) layer.SetFavouriteUI(isFavourite: false);
        await ReloadHistory(history);
    }

    async Task OpenStoreSortingLayer(FleaMarketItemHistoryLayer history)
    {
        var sorting = await OpenAsync<FleaMarketItemHistoryStoreSortingLayer>();
        var before = model.StoreOrderParam;
        // ReloadHistory takes no order as an argument, so the new one is put into the model first.
        // If no rows come, the old order returns, to match the list still shown.
        model.StoreOrderParam = await sorting.ChooseAsync(before);
        if (!await ReloadHistory(history)) model.StoreOrderParam = before;
    }
}
