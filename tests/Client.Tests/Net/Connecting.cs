/*
 * Stands in for the game's loading layers with a bare counter: opening adds one, closing takes one
 * away, and the indicator counts as shown while the number is above zero. HoldLoadingAsync ties
 * the closing to a disposable.
 */
namespace Client.Tests.Net;

using Engine;
using R3;
using Varnel.Ostrel;

/// <summary>Counts the references to the connecting indicator.</summary>
sealed class Connecting : ILoadingLayerHandler
{
    public int Open { get; private set; }

    public Task OpenLoadingAsync()
    {
        Open++;
        return Task.CompletedTask;
    }

    public void CloseLoading() => Open--;

    public async Task<IDisposable> HoldLoadingAsync()
    {
        await OpenLoadingAsync();
        return Disposable.Create(CloseLoading);
    }

    public void ClearLoading() => Open = 0;

    public Task RemoveSceneLayer() => Task.CompletedTask;

    public bool ExistsCurtain() => false;

    /// <summary>
    /// Curtains and canvases have no substitute here, so a test that reaches them fails at once.
    /// </summary>
    public Task<FadeLayer> AddCurtainAsync() => throw new NotSupportedException();

    public Box GetLayerCanvasTransform(LayerType layer) => throw new NotSupportedException();

    public bool AlreadyLoading() => Open > 0;

    public void SetMini() { }
}
