namespace Varnel.Ostrel.Tutorial;

/// <summary>
/// Leads the player through another feature's screens. However it ends, disposing it takes its overlays away and frees all that it
/// has locked.
/// </summary>
public abstract class AbstractGuide : AbstractHandler
{
    /// <summary>How far beside the middle of a button the arrow stands.</summary>
    const int ArrowDistance = 75;

    readonly Narrator narrator;

    /// <inheritdoc cref="Narrator"/>
    protected AbstractGuide(IAppHandlers handlers, Action<TutorialMessagePopup>? place = null) : base(handlers) =>
        narrator = new Narrator(handlers.LayerHandler, place).AddTo(this);

    protected ArrowCreator Arrow => narrator.Arrow;
    protected TipsCreator Tips => narrator.Tips;

    /// <inheritdoc cref="Narrator.TellAsync"/>
    protected Task TellAsync(params string[] pages) => narrator.TellAsync(pages);

    /// <summary>Darkens all but the target for a moment.</summary>
    protected Task FocusAsync(Box target) => narrator.FocusAsync(target, Vector2.Zero, target.Rect.Size);

    /// <inheritdoc cref="Narrator.FocusAsync"/>
    protected Task FocusAsync(Box target, Vector2 offset, Vector2 size, double seconds = Narrator.FocusSeconds, LayerType? layer = null) =>
        narrator.FocusAsync(target, offset, size, seconds, layer);

    protected void PointFromAbove(Box target, int height = ArrowDistance) => Arrow.Set(target.WorldCenter, height);

    protected void PointFromBelow(Box target, int depth = ArrowDistance) => Arrow.Set(target.WorldCenter, -depth, upSideDown: true);

    protected void PointFromLeft(Box target) => Arrow.SetLeft(target.WorldCenter, ArrowDistance);

    /// <summary>Nothing in it takes taps until the result or the guide is disposed. It keeps its look.</summary>
    protected IDisposable Lock(Node target)
    {
        var group = target.Get<Group>() ?? target.Add<Group>();
        group.TakesHits = false;
        return Disposable.Create(() => group.Live()?.TakesHits = true).AddTo(this);
    }

    /// <summary>Greys a button, or all those of a bar, until the result or the guide is disposed.</summary>
    protected IDisposable Disable(Node target)
    {
        var buttons = target.Below<Q7Button>().Where(button => button.Interactable).ToList();
        SetInteractable(false);
        return Disposable.Create(() => SetInteractable(true)).AddTo(this);

        void SetInteractable(bool active)
        {
            foreach (var button in buttons) button.Live()?.Interactable = active;
        }
    }

    /// <summary>The back key does nothing until the result or the guide is disposed.</summary>
    protected IDisposable LockBackKey()
    {
        BackKeyIgnore = true;
        return Disposable.Create(() => BackKeyIgnore = false).AddTo(this);
    }

    /// <summary>The header over a feature's screen doesn't lead to the shop meanwhile.</summary>
    protected void LockContentHeader()
    {
        if (LayerHandler.Find<GlobalHeader>(LayerType.Middle) is { } header) Lock(header.Node);
    }
}
