namespace Varnel.Ostrel.Shop;

/// <summary>What the detail screens share that have avatars on a stage. Once cleared, their flows end.</summary>
public abstract partial class AbstractStageSelector : AbstractHandler
{
    const double RevealDelay = 0.9, RevealTime = 0.6, FooterTime = 0.2;

    protected readonly ShopSelectorUtility utility;

    readonly CancellationTokenSource clearing = new();

    protected AbstractStageSelector(IAppHandlers handlers, ShopSelectorUtility utility) : base(handlers)
    {
        this.utility = utility;
        Room.UpdateHeaderHeight(0);
    }

    /// <summary>The screens wait out of view while the room is shown.</summary>
    public bool AreScreensHidden { get; private set; }

    protected CancellationToken Cleared => clearing.Token;
    protected ShopAvorinController Avatars => utility.Avorin;
    protected ShopPotItemHolder Room => utility.Pot;

    protected abstract (EventBgmType Event, BgmType Plain) Music { get; }

    /// <summary>Closes the screens and empties the stage. Only the first call does anything.</summary>
    public void Clear()
    {
        if (Cleared.IsCancellationRequested) return;

        clearing.Cancel();
        Avatars.DisposeRenderTextureMode();
        Room.SetFashionDistantView(false);
        Room.DisplayMixBackground(false);
        CloseScreens();
        Avatars.Clear();
        Room.Clear();
        LayerHandler.ForceRemoveLayer(LayerType.Middle, SubLayerType.LootboxRatio);
        if (AreScreensHidden) LayerHandler.ScaleInLayer(delay: 0, duration: 0, Ease.Linear, LayerType.Back, LayerType.Middle);
        OnClear();
    }

    protected virtual void OnClear() { }

    protected override void OnDispose()
    {
        Clear();
        Room.Dispose();
    }

    protected void HideScreens()
    {
        LayerHandler.ScaleOutLayer(delay: 0, duration: 0, Ease.Linear, LayerType.Back, LayerType.Middle);
        AreScreensHidden = true;
    }

    /// <summary>Shows the room alone for a moment, or for its item's animation. It ends shortly before the screens are in.</summary>
    /// <returns>The footer's height that the room follows, for <see cref="RaiseFooterAsync"/>.</returns>
    protected async Task<Property<float>> RevealScreensAsync(bool preview)
    {
        var footerHeight = new Property<float>(0);
        Room.SetFooterHeight(footerHeight);
        var playsPreview = preview && utility.HasTimelineObject();
        if (playsPreview) await UnlessCleared(utility.PreviewTimelineObject());

        var delay = playsPreview ? 0 : RevealDelay;
        LayerHandler.ScaleInLayer(delay, RevealTime, Ease.InQuart, LayerType.Back, LayerType.Middle);
        AreScreensHidden = false;
        await Wait.Seconds(delay + RevealTime - FooterTime, Cleared);
        return footerHeight;
    }

    protected async Task RaiseFooterAsync(Property<float> footerHeight, float to)
    {
        await Tween.Value(Room, 0f, to, FooterTime, height => footerHeight.Value = height).Ease(Ease.InQuart);
        Cleared.ThrowIfCancellationRequested();
    }

    protected async Task UnlessCleared(Task task)
    {
        await task;
        Cleared.ThrowIfCancellationRequested();
    }

    protected async Task<T> ShowAsync<T>(LayerType? layer = null, SubLayerType? key = null) where T : AbstractSubLayer
    {
        Cleared.ThrowIfCancellationRequested();
        var screen = await (key is { } template ? OpenAsync<T>(layer!.Value, template) : OpenAsync<T>(layer));
        if (Cleared.IsCancellationRequested) screen.Close(force: true);
        Cleared.ThrowIfCancellationRequested();
        return screen;
    }
}
