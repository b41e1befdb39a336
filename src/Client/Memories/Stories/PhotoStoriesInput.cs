namespace Varnel.Ostrel.Memories;

/// <summary>A tap in the screen's left quarter goes back, any other goes on. Holding is no tap.</summary>
public sealed class PhotoStoriesInput : Component
{
    const float TapDistance = 50;
    const double TapTime = 0.2;

    Vector2 downPosition;
    double downTime;

    public Signal<Unit> ClickLeft { get; } = new();
    public Signal<Unit> ClickRight { get; } = new();

    protected override void OnCreate()
    {
        var gesture = Node.Get<PressGesture>()!;
        gesture.Began.Subscribe(_ => (downPosition, downTime) = (gesture.Point, Time.Now)).AddTo(this);
        gesture.Ended.Subscribe(_ => Release(gesture.Point)).AddTo(this);
    }

    void Release(Vector2 point)
    {
        if (Vector2.Distance(point, downPosition) <= TapDistance && Time.Now - downTime < TapTime)
            (downPosition.X < Screen.Width / 4 ? ClickLeft : ClickRight).Raise(Unit.Default);
    }
}
