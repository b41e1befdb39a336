namespace Varnel.Ostrel.Tutorial;

/// <summary>
/// Leads the player through another feature's screens. However it ends, disposing it takes its overlays away and frees all that it
/// has locked.
/// </summary>
public abstract class AbstractGuide : AbstractHandler
{
    protected const double FocusSeconds = 1.5;

    /// <summary>From an edge to the arrow's middle, so that its tip just touches.</summary>
    protected const int ArrowDistance = 44;

    protected AbstractGuide(IAppHandlers handlers) : base(handlers)
    {
        Arrow = new(handlers.LayerHandler);
        Disposable.Create(Arrow.Close).AddTo(this);
    }

    protected ArrowCreator Arrow { get; }

    /// <summary>Ends when the player has read the last page.</summary>
    protected Task TellAsync(params string[] pages) => TellAsync(goal: null, pages);

    /// <param name="goal">What the last page asks for.</param>
    protected async Task TellAsync(Node? goal, params string[] pages)
    {
        var popup = await OpenAsync<TutorialMessagePopup>();
        popup.Setup(pages, onClose: null, TapGoal.On(goal));
        await popup.WaitClosedAsync(Gone);
    }

    /// <summary>Darkens all but the target for a moment.</summary>
    protected Task FocusAsync(Box target) => FocusAsync(target, Vector2.Zero, target.Rect.Size + new Vector2(8));

    protected async Task FocusAsync(Box target, Vector2 offset, Vector2 size, double seconds = FocusSeconds, LayerType? layer = null)
    {
        var focus = await OpenAsync<TutorialFocusLayer>(layer);
        if (target.Live() != null) focus.SetFocus(target, offset, size);
        await focus.CloseAfterAsync(seconds, Gone);
    }

    protected void PointFromAbove(Box target) => Arrow.Set(PointOf(target, target.Rect.Center.X, target.Rect.Max.Y), ArrowDistance);

    protected void PointFromBelow(Box target) =>
        Arrow.Set(PointOf(target, target.Rect.Center.X, target.Rect.Min.Y), -ArrowDistance, upSideDown: true);

    /// <summary>Points at the button that closes a screen, until it has closed. The back key closes it, too.</summary>
    protected async Task LeadBackAsync(AbstractSubLayer screen, Box closeButton)
    {
        BackKeyIgnore = false;
        Arrow.SetBack(PointOf(closeButton, closeButton.Rect.Center.X, closeButton.Rect.Min.Y), -ArrowDistance);
        await screen.WaitClosingAsync(Gone);
        BackKeyIgnore = true;
        Arrow.Close();
    }

    protected void PointFromLeft(Box target) => Arrow.SetLeft(PointOf(target, target.Rect.Min.X, target.Rect.Center.Y), ArrowDistance);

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

    static Vector3 PointOf(Box target, float x, float y) => target.ToWorld(new(x, y, 0));
}
