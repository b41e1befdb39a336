namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Proto.Ratio;
using RatioChangeShopBanner = Varnel.Ostrel.Gacha.RatioChangeShopBanner;

// A rate-up item raises the player's chances in one gacha theme, whose banner follows the item's presentation.
partial class ItemGetAnimationService
{
    readonly Signal<Unit> closeRatioChangeBanner = new(), gotoRatioChangeGacha = new();

    public Observable<Unit> CloseRatioChangeBannerObservable => closeRatioChangeBanner;
    public Observable<Unit> GotoRatioChangeGachaObservable => gotoRatioChangeGacha;

    /// <summary>Leaves the banner for the theme's gacha, if the player agrees. The presentation's callback never runs then.</summary>
    internal async Task GotoShopAsync(int themeId, LayerType layerType, Action onClose)
    {
        var trip = new ShopTrip(layer, sceneHandler, temporaryData);
        if (!await trip.ConfirmAsync(layerType)) return;

        layer.ForceRemoveLayer(layerType, SubLayerType.RatioChangeShopBanner);
        gotoRatioChangeGacha.Raise(Unit.Default);
        onClose();
        trip.Go(ShopTrip.GachaScheme($"{themeId}", gachaId: ""));
    }

    async Task ShowRatioChangeAsync(string itemId, ItemGetLayer screen, Banner banner, Action? onFinish)
    {
        var request = new RatioChangeItemId { ItemId = itemId };
        var reply = await network.TryCallAsync(to => new Ratio.RatioClient(to).RatioChangeItemPopupAsync(request));
        if (reply?.ThemeInfo is { } theme)
        {
            var popup = await layer.OpenAsync<RatioChangeShopBanner>(banner.Layer);
            var term = TimeSpan.FromMilliseconds(theme.IndividualRatioChangeTerm is { } own ? own.EndTime - own.StartTime : 0);
            await popup.AnswerAsync<Unit>(closed => popup.Setup(
                theme.Thumbnail, term, theme.Name, banner.CanGotoShop,
                gotoShop: () => GotoShopAsync(theme.ThemeId, banner.Layer, () => screen.Live()?.Close()).Forget(),
                onClose: () => closed(Unit.Default)));
        }

        // The item has raised the odds, even if its banner was refused.
        closeRatioChangeBanner.Raise(Unit.Default);
        if (!banner.KeepsItemOpen) screen.Live()?.Close();
        onFinish?.Invoke();
    }

    sealed record Banner(LayerType Layer, bool CanGotoShop, bool KeepsItemOpen = false);
}
