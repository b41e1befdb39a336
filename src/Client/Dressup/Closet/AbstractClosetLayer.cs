namespace Varnel.Ostrel.Dressup;

/// <summary>A grid of cells on shelves. For another category a new grid slides in, and pushes the old one out.</summary>
public abstract class AbstractClosetLayer<TData, TLayout, TItem> : AbstractSubLayer, ILightSource
    where TLayout : AbstractClosetLayout<TData, TItem> where TItem : Component, IListItem
{
    const double MoveTime = 0.3;

    [FromTemplate] DressupBackLayout? backLayout = null;
    [FromTemplate] TLayout layoutTemplate = null!;

    readonly Property<bool> isLightOn = new(true);
    readonly Property<bool> isSliding = new(false);
    Sequence? slide;

    public Observable<bool> IsLightOn => isLightOn;

    /// <summary>The footer's tabs rest while this is true.</summary>
    public Observable<bool> IsSliding => isSliding;
    public bool IsPlaying => isSliding.Value;

    /// <summary>Flicks to the side anywhere on the closet, as unit vectors.</summary>
    public Observable<Vector2> Flicked => Node.Get<FlickGesture>()?.Sideways() ?? Observable.Empty<Vector2>();

    public ScrollView? ScrollRect => CurrentLayout?.ScrollRect;
    public override bool IgnoreBack => true;

    protected TLayout? CurrentLayout { get; private set; }

    public void SetLightProperty(Observable<bool> light) => light.Subscribe(isOn => isLightOn.Value = isOn).AddTo(this);

    /// <summary>Does nothing while a slide plays.</summary>
    /// <param name="direction">1 slides the new grid in from the left, -1 from the right; 0 refills the present one.</param>
    /// <param name="enableBack">Whether the shelves show.</param>
    public void UpdateList(IReadOnlyList<TData> masters, int direction, float scrollPositionY, bool enableBack = true)
    {
        if (!IsPlaying) UpdateListWithTopOffset(masters, direction, scrollPositionY, enableBack);
    }

    /// <summary>Like <see cref="UpdateList"/>, but a slide that plays is finished first.</summary>
    /// <param name="topOffset">Room to leave above the grid.</param>
    public void UpdateListWithTopOffset(
        IReadOnlyList<TData> masters, int direction, float scrollPositionY, bool enableBack = true, float topOffset = 0)
    {
        slide?.Kill(complete: true);
        backLayout?.SetDisplay(enableBack, MoveTime);
        if (direction == 0 && CurrentLayout != null)
        {
            CurrentLayout.UpdateSource(masters);
            return;
        }

        var old = CurrentLayout;
        CurrentLayout = CreateCloset();
        CurrentLayout.Box.OffsetMax -= new Vector2(0, topOffset);
        CurrentLayout.Setup(masters);

        if (scrollPositionY < topOffset) scrollPositionY = 0;

        // Whole rows, so that the shelves hardly move.
        var lineHeight = backLayout?.GetLineHeight() ?? 0;
        CurrentLayout.ScrollRect.ScrollTo(lineHeight > 0 ? lineHeight * MathF.Truncate(scrollPositionY / lineHeight) : 0);
        if (enableBack) backLayout?.Follow(CurrentLayout.ScrollRect.Content);
        if (old != null) Slide(old, CurrentLayout, direction * Box.Rect.Width);
    }

    protected virtual TLayout CreateCloset()
    {
        var layout = layoutTemplate.Clone(layoutTemplate.Node.Parent);
        layout.Node.Index = layoutTemplate.Node.Index;
        layout.Node.Active = true;
        return layout;
    }

    protected override Task OnClose(bool force)
    {
        slide?.Kill();
        return base.OnClose(force);
    }

    void Slide(TLayout old, TLayout next, float distance)
    {
        isSliding.Value = true;
        next.Box.Shift -= new Vector2(distance, 0);
        slide = new Sequence(this)
            .Join(next.Box.TweenShiftX(0, MoveTime))
            .Join(old.Box.TweenShiftX(distance, MoveTime))
            .OnDone(() =>
            {
                old.Node.Destroy();
                isSliding.Value = false;
            });
    }
}
