namespace Varnel.Ostrel;

/// <summary>
/// Asks for more when it is pulled or wheeled past its end, and for everything anew when finger or wheel pull it far below
/// its top: once a drag.
/// </summary>
public sealed class Q7ScrollRect : ScrollView
{
    const float MoreRange = 4;

    /// <summary>More than two notches of the wheel, so that a stray one at the top reloads nothing.</summary>
    const float ReloadRange = 160;

    enum ScrollState { None, Reload, MoreLoad }

    /// <summary>Turns with the pull, and spins once letting go will reload.</summary>
    [FromTemplate] Node? reloadMark;

    ScrollState scrollState;

    public Signal<Unit> MoreLoad { get; } = new();
    public Signal<Unit> Reload { get; } = new();

    bool IsPastEnd => Content.Rect.Height - (Viewport ?? Box).Rect.Height is > 0 and var hidden && Content.Shift.Y > hidden + MoreRange;

    public override void OnDragStart(Touch touch)
    {
        base.OnDragStart(touch);
        if (scrollState == ScrollState.MoreLoad) scrollState = ScrollState.None;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (Content is null) return;

        PullsByWheel = Reload.Heard;
        var pulling = Dragging && !Wheeling;
        var pull = pulling && Reload.Heard ? -Content.Shift.Y : 0;
        switch (scrollState)
        {
            case ScrollState.None when pull > ReloadRange:
                scrollState = ScrollState.Reload;
                break;
            case ScrollState.None when Dragging && IsPastEnd:
                scrollState = ScrollState.MoreLoad;
                MoreLoad.Raise(Unit.Default);
                break;
            case ScrollState.Reload when !pulling:
                scrollState = ScrollState.None;
                Reload.Raise(Unit.Default);
                break;
            case ScrollState.MoreLoad when !pulling && !IsPastEnd:
                scrollState = ScrollState.None;
                break;
        }
        Show(scrollState == ScrollState.Reload ? (float)(Time.Now * -180 % 360) : pull > 0 ? -pull / ReloadRange * 360 : null);
    }

    void Show(float? angle)
    {
        if (reloadMark == null) return;

        reloadMark.Active = angle != null;
        if (angle is { } turn) reloadMark.Angles = new(0, 0, turn);
    }
}
