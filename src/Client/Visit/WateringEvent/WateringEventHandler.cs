/*
 * Opens the page of the watering event and keeps its totals moving while it is on screen. Open
 * loads the data through the model, fetches the pictures, fills the layer and starts the regular
 * count update; closing the layer stops it.
 */
namespace Varnel.Ostrel.Visit;

using Varnel.Ostrel.Events;

/// <summary>Shows how far all players together have come with their watering. The rewards arrive as gifts.</summary>
public sealed class WateringEventHandler(IAppHandlers handlers, RawImageLoader rawImageLoader) : AbstractHandler(handlers)
{
    readonly WateringEventModel model = new(handlers.Network, handlers.Master.Item);
    WateringEventLayer? wateringEventLayer;

    public void Open() => OpenPageAsync().Forget(Gone);

    protected override void OnDispose() => model.Dispose();

    async Task OpenPageAsync()
    {
        if (await LoadAsync() is not { } data) return;

        var layer = await OpenAsync<WateringEventLayer>();
        layer.Setup(data);
        model.StartIntervalCountUpdate();
        // OpenAsync may return the layer that is already wired. Its content and counting have been
        // renewed above, but subscribing again would make each click and update act twice.
        if (layer == wateringEventLayer) return;

        wateringEventLayer = layer;
        layer.Closing.Subscribe(_ => model.StopIntervalCountUpdate()).AddTo(layer);
        layer.RewardClicked.Subscribe(OnClickReward).AddTo(layer);
        layer.HowToPlayClicked.Subscribe(_ => OpenHowToPlay()).AddTo(layer);
        model.UpdateCountObservable.Subscribe(totals => layer.UpdateCount(totals.TotalWaterCount, totals.TotalEntryCount)).AddTo(layer);
    }

    /// <summary>The page, with its pictures in the cache. Null if the event is over.</summary>
    async Task<WateringEventData?> LoadAsync()
    {
        // The loading indicator is held until the method ends, including when it ends early or by
        // cancellation.
        using var indicator = await LayerHandler.HoldLoadingAsync();
        await model.LoadAsync().WaitAsync(Gone);
        if (model.Data is not { IsOver: false } data) return null;

        var page = data.Page;
        // Fetched before the layer is set up, so its pictures can come from the cache.
        await rawImageLoader.PreloadAsync(
            [page.BackgroundImageUrl, page.BoardImageUrl, page.WatchedStepImageUrl, page.CurrentStepImageUrl], Gone);
        return data;
    }

    void OnClickReward(WateringEventItemData reward) => Service.ItemDetail.OpenForSimple(reward.ItemId, reward.Amount);

    void OpenHowToPlay()
    {
        // The pattern rejects both a missing and an empty address; the button then does nothing.
        if (model.Data?.Page.HowToPlayUrl is { Length: > 0 } url) Service.ItemDetail.OpenWebViewPopup(ExternalUrlPage.Unknown, url);
    }
}
