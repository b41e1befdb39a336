namespace Varnel.Ostrel.Tutorial;

/// <summary>Points at what the player shall tap next. Each new arrow replaces the last one.</summary>
public sealed class ArrowCreator(LayerHandler layer)
{
    readonly OverlaySlot<TutorialArrowLayer> arrow = new(layer);

    /// <param name="position">The world position of something on a screen.</param>
    public void Set(Vector3 position, int offsetY, bool upSideDown = false) => Set(LayerType.Middle, position, offsetY, upSideDown);

    public void Set(LayerType layerType, Vector3 position, int offsetY, bool upSideDown) =>
        PlaceAsync(layerType, shown => shown.SetPosition(position, offsetY, upSideDown)).Forget();

    /// <summary>Points at it from the left.</summary>
    public void SetLeft(Vector3 position, int offsetLeft) =>
        PlaceAsync(LayerType.Middle, shown => shown.SetLeftAndRight(position, offsetLeft)).Forget();

    /// <summary>Stands over a point of the room.</summary>
    public void SetForWorld(Vector2 position) =>
        PlaceAsync(LayerType.Back, shown => shown.SetWorldPosition(position, layer.CanvasSize, upSideDown: false)).Forget();

    public void Close() => arrow.Close();

    async Task PlaceAsync(LayerType layerType, Action<TutorialArrowLayer> place)
    {
        if (await arrow.OpenAsync(layerType) is { } shown) place(shown);
    }
}
