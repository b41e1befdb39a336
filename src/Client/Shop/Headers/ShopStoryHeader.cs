/*
 * Carries the button whose click ShopHeaders turns into a PlayStory action.
 */
namespace Varnel.Ostrel.Shop;

[Screen(SubLayerType.ShopStoryHeader, LayerType.Middle, LayerStyle.Header)]
public sealed class ShopStoryHeader : AbstractShopActionHeader;
