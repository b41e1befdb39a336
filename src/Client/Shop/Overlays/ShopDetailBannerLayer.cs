namespace Varnel.Ostrel.Shop;

/// <summary>A theme's banner with its term and kinds, and the way to it.</summary>
[Screen(SubLayerType.ShopDetailBannerLayer, LayerType.Middle, LayerStyle.Sheet)]
public sealed class ShopDetailBannerLayer : AbstractSubLayer
{
    [FromTemplate] Q7Button gotoShopButton = null!;
    [FromTemplate] ThemeCard themeCard = null!;

    public Observable<Unit> GotoShopButtonObservable => gotoShopButton.Clicked;

    public void Setup(ThemeItem themeItem) => themeCard.Show(themeItem);
}
