namespace Varnel.Ostrel;

/// <summary>Asks for more when it is pulled past its end, and for everything anew when it is pulled far below its top: once a drag.</summary>
public sealed class Q7ScrollRect : ScrollView
{
    const float MoreRange = 4, ReloadRange = 160;

    enum ScrollState { None, Reload, MoreLoad }

    /// <summary>Turns with the pull, and spins once letting go will reload.</summary>
    [FromTemplate] Node? reloadMark;

    ScrollState scrollState;

    public Signal<Unit> MoreLoad { get; } = new();
    public Signal<Unit> Reload { get; } = new();

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!Dragging)
        {
            var reload = scrollState == ScrollState.Reload;
            scrollState = ScrollState.None;
            Show(null);
            if (reload) Reload.Raise(Unit.Default);
            return;
        }

        var y = Content.Shift.Y;
        if (scrollState == ScrollState.None) Recognize(y);
        if (scrollState == ScrollState.Reload) Show((float)(Time.Now * -180 % 360));
        else if (scrollState == ScrollState.None && y < 0 && Reload.Heard && !Wheeling) Show(y / ReloadRange * 360);
    }

    void Recognize(float y)
    {
        float content = Content.Rect.Height, view = (Viewport ?? Box).Rect.Height;
        if (y < -ReloadRange && Reload.Heard) scrollState = ScrollState.Reload;
        else if (content > view && content + MoreRange < y + view)
        {
            scrollState = ScrollState.MoreLoad;
            MoreLoad.Raise(Unit.Default);
        }
    }

    void Show(float? angle)
    {
        if (reloadMark == null) return;

        reloadMark.Active = angle != null;
        if (angle is { } turn) reloadMark.Angles = new(0, 0, turn);
    }
}
