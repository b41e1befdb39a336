namespace Varnel.Ostrel.Tutorial;

/// <summary>
/// Speaks to the player, shows or frames what it speaks of and points at what they shall tap. Disposing it takes frame and arrow away,
/// and ends what waits for it.
/// </summary>
/// <param name="place">Moves what would hide the very thing that the narration speaks of.</param>
public sealed class Narrator(LayerHandler layers, Action<TutorialMessagePopup>? place = null) : Thing, IDisposable
{
    public const double FocusSeconds = 1.5;

    readonly OverlaySlot<TutorialFocusLayer> focus = new(layers);

    public ArrowCreator Arrow { get; } = new(layers);

    /// <summary>A picture goes with the last page that is told beside it.</summary>
    public TipsCreator Tips { get; } = new(layers);

    public void Dispose()
    {
        Destroy();
        Arrow.Close();
        focus.Close();
    }

    /// <summary>Ends when the last page has been read.</summary>
    public async Task TellAsync(params string[] pages)
    {
        var popup = await layers.OpenAsync<TutorialMessagePopup>();
        place?.Invoke(popup);
        popup.Setup(pages, onClose: Tips.Close);
        await popup.WaitClosedAsync(Gone);
    }

    /// <summary>Darkens all but a part of the screen for a while.</summary>
    /// <param name="offset">From the middle of the target.</param>
    public async Task FocusAsync(Box target, Vector2 offset, Vector2 size, double seconds = FocusSeconds, LayerType? layer = null)
    {
        if (await focus.OpenAsync(layer) is not { } frame) return;

        if (target.Live() != null) frame.SetFocus(target, offset, size);
        await Wait.Seconds(seconds, Gone);
        focus.Close();
    }
}
