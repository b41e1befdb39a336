namespace Varnel.Ostrel.Tutorial;

/// <summary>Holds at most one overlay. Closing it, or opening the next, also drops one that is still loading.</summary>
sealed class OverlaySlot<T>(LayerHandler layers) where T : AbstractSubLayer
{
    T? open;
    int turn;

    /// <summary>Null if the slot was closed or taken meanwhile.</summary>
    public async Task<T?> OpenAsync(LayerType? layer = null)
    {
        Close();
        var mine = turn;
        var overlay = await layers.OpenAsync<T>(layer);
        if (mine == turn) return open = overlay;

        overlay.Close(force: true);
        return null;
    }

    public void Close()
    {
        turn++;
        open.Live()?.Close();
        open = null;
    }
}
