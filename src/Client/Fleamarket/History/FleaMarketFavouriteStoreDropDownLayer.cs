/*
 * Turns a tap on its one button into RemoveFavouriteChosen through the inherited Choosing;
 * removing the store is left to the subscriber.
 */
namespace Varnel.Ostrel.Fleamarket;

/// <summary>The menu of a favourite store's row.</summary>
[Screen(SubLayerType.FleaMarketFavouriteStoreDropDownLayer, LayerType.Front, LayerStyle.Sheet)]
public sealed class FleaMarketFavouriteStoreDropDownLayer : AbstractFleaMarketSheet
{
    [FromTemplate] Q7Button removeFavouriteBtn = null!;

    public Observable<Unit> RemoveFavouriteChosen => Choosing(removeFavouriteBtn);
}
