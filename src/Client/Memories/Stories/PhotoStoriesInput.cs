namespace Varnel.Ostrel.Memories;

/// <summary>Tells holds from taps. A tap in the screen's left quarter goes back, any other goes on.</summary>
public sealed class PhotoStoriesInput : Component
{
    const float TapDistance = 50;
    const double TapTime = 0.2;

    Vector2 downPosition;
    double downTime;

    public Signal<Unit> ClickLeft { get; } = new();
    public Signal<Unit> ClickRight { get; } = new();

    /// <summary>True at each press, false at each release.</summary>
    public Signal<bool> Holding { get; } = new();

    protected override void OnCreate()
    {
        var gesture = Node.Get<PressGesture>()!;
        gesture.Began.Subscribe(_ => Press(gesture.Point)).AddTo(this);
        gesture.Ended.Subscribe(_ => Release(gesture.Point)).AddTo(this);
    }

    void Press(Vector2 point)
    {
        downPosition = point;
        downTime = Time.Now;
        Holding.Raise(true);
    }

    void Release(Vector2 point)
    {
        Holding.Raise(false);
        if (Vector2.Distance(point, downPosition) > TapDistance || Time.Now - downTime >= TapTime) return;

        (downPosition.X < Screen.Width / 4 ? ClickLeft : ClickRight).Raise(Unit.Default);
    }
}
