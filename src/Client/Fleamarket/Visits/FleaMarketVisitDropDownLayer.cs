namespace Varnel.Ostrel.Fleamarket;

/// <summary>The ways from the own store to others.</summary>
[Screen(SubLayerType.FleaMarketVisitDropDownLayer, LayerType.Front, LayerStyle.Sheet)]
public sealed class FleaMarketVisitDropDownLayer : AbstractFleaMarketSheet
{
    [FromTemplate] Q7Button visitRandomBtn = null!, visitFriendBtn = null!, friendShopListBtn = null!, favouriteShopListBtn = null!;

    /// <summary>The sheet stays open, since there may be no store to go to.</summary>
    public Observable<FleaMarketVisitType> VisitChosen =>
        visitRandomBtn.Clicked.Select(_ => FleaMarketVisitType.Random)
            .Merge(visitFriendBtn.Clicked.Select(_ => FleaMarketVisitType.Friend));

    public Observable<Unit> FriendShopListChosen => Choosing(friendShopListBtn);
    public Observable<Unit> FavouriteShopListChosen => Choosing(favouriteShopListBtn);
}
