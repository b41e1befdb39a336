namespace Varnel.Ostrel;

/// <summary>What scene switches and server calls use of the screens.</summary>
public interface ILoadingLayerHandler
{
    Task RemoveSceneLayer();
    Task<FadeLayer> AddCurtainAsync();
    bool ExistsCurtain();
    Box? GetLayerCanvasTransform(LayerType layer);
    bool AlreadyLoading();

    /// <summary>Shows the connecting indicator in its small style until it closes.</summary>
    void SetMini();

    /// <summary>Each call adds a reference to the connecting indicator.</summary>
    Task OpenLoadingAsync();

    void CloseLoading();

    /// <summary>Shows the connecting indicator until the result is disposed of, or the indicator is cleared.</summary>
    Task<IDisposable> HoldLoadingAsync();

    /// <summary>Closes the connecting indicator whatever its references.</summary>
    void ClearLoading();
}
