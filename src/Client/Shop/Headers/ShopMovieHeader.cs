/*
 * Carries the button whose click ShopHeaders turns into a PlayMovie action.
 */
namespace Varnel.Ostrel.Shop;

[Screen(SubLayerType.ShopMovieHeader, LayerType.Middle, LayerStyle.Header)]
public sealed class ShopMovieHeader : AbstractShopActionHeader;
