namespace Varnel.Ostrel.Shop;

/// <summary>A theme's banner with its term and kinds, and the way to it.</summary>
[Screen(SubLayerType.ShopDetailBannerLayer, LayerType.Middle, LayerStyle.Sheet)]
public sealed class ShopDetailBannerLayer : AbstractSubLayer
{
    [FromTemplate] Q7Button closeButton = null!, gotoShopButton = null!;
    [FromTemplate] Q7RawImage shopBanner = null!;
    [FromTemplate] Label shopTitle = null!, shopSchedule = null!;
    [FromTemplate] ThemeKindIcon categoryItemTemplate = null!;

    public Observable<Unit> GotoShopButtonObservable => gotoShopButton.Clicked;

    public void Setup(ThemeItem themeItem)
    {
        shopBanner.SetTextureAsync(themeItem.Thumbnail, setNativeSize: false);
        shopTitle.Text = themeItem.Name;
        shopSchedule.Text = $"{themeItem.StartDate.FormatTimeYYYYMD()}～{themeItem.EndDate.FormatTimeYYYYMD()}";
        foreach (var (kind, _) in themeItem.Types) categoryItemTemplate.Clone(categoryItemTemplate.Node.Parent).Show(kind);
    }

    protected override Task OnOpen()
    {
        closeButton.Clicked.Subscribe(_ => Close()).AddTo(this);
        return base.OnOpen();
    }
}
