/*
 * Offers the ways out of the current store, from the footer shown on visits and from the own
 * store's drop-down menu. Both end in the same methods: VisitNextShop loads a random or a friend's
 * store and changes the scene, while the favourite and visited lists open the history at the
 * matching tab.
 */
namespace Varnel.Ostrel.Fleamarket;

using Varnel.Ostrel.Friends;

// The ways to other stores.
partial class FleaMarketScene
{
    async Task CreateVisitFooter()
    {
        visitFooter = await OpenAsync<FleaMarketVisitFooter>();
        // The footer is set up with the kind of the present visit and the item count; Redraw later
        // updates the count alone.
        visitFooter.Setup(model.CurrentVisitType, model.UseFavouriteVisitFooter, model.ItemCount, model.EventInfo.MaxItemCount);
        visitFooter.BackIgnition.Subscribe(_ => GotoPotScene()).AddTo(stay!);
        visitFooter.UpdateIgnition.SubscribeFlow(UpdateList).AddTo(stay!);
        visitFooter.OpenFriendIgnition.Subscribe(_ => OpenFriendShopList()).AddTo(stay!);
        visitFooter.OpenFavouriteStoreIgnition.SubscribeFlow(OpenFavouriteStoreList).AddTo(stay!);
        visitFooter.OpenVisitedStoreIgnition.SubscribeFlow(OpenVisitedStoreList).AddTo(stay!);
        visitFooter.NextIgnition.SubscribeFlow(VisitNextShop).AddTo(stay!);
    }

    async Task OpenVisitDropDownLayer()
    {
        var menu = await OpenAsync<FleaMarketVisitDropDownLayer>();
        menu.VisitChosen.SubscribeFlow(VisitNextShop).AddTo(stay!);
        menu.FriendShopListChosen.Subscribe(_ => OpenFriendShopList()).AddTo(stay!);
        menu.FavouriteShopListChosen.SubscribeFlow(OpenFavouriteStoreList).AddTo(stay!);
    }

    async Task VisitNextShop(FleaMarketVisitType type)
    {
        // None stands for no visit at all, so nothing is loaded and the scene is entered without a
        // store.
        if (type == FleaMarketVisitType.None)
        {
            GotoFleaMarketScene();
            return;
        }

        // Each remaining type but Random asks for a friend's store.
        var next = type == FleaMarketVisitType.Random ? model.LoadVisitRandomAsync() : model.LoadVisitFriendAsync();
        // If no store comes back, the player stays where they are.
        if (await next.WaitAsync(Left) is { } store) GotoFleaMarketScene(store, type, fromFavouriteStoreList: false);
    }

    void OpenFriendShopList() => content.Friend.Open(FriendListType.FleaMarket);

    /// <summary>
    /// Goes through the same loading as the history button, so a failed load opens nothing here
    /// either.
    /// </summary>
    Task OpenFavouriteStoreList() => OpenItemHistory(FleaMarketHistoryTabs.Of(FleaMarketItemHistoryStoreSubCategory.Favourite));

    Task OpenVisitedStoreList() => OpenItemHistory(FleaMarketHistoryTabs.Of(FleaMarketItemHistoryStoreSubCategory.Visited));

    /// <summary>The store screen has flipped its mark already.</summary>
    async Task SetFavouriteStore(bool isFavourite)
    {
        if (await model.SetFavouriteStoreAsync(model.Mycode, isFavourite).WaitAsync(Left))
            Service.Header.AddToast(isFavourite ? "お気に入りに追加しました" : "お気に入りから削除しました", ToastTag.FavoriteList);
        else layer.SetFavouriteUI(!isFavourite);
    }
}
