namespace Varnel.Ostrel.Memories;

/// <summary>A tap in the screen's left quarter goes back, any other goes on.</summary>
public sealed class PhotoStoriesInput : Component
{
    const float TapDistance = 50;

    Vector2 downPosition;

    public Signal<Unit> ClickLeft { get; } = new();
    public Signal<Unit> ClickRight { get; } = new();

    protected override void OnCreate()
    {
        var gesture = Node.Get<PressGesture>()!;
        gesture.Began.Subscribe(_ => downPosition = gesture.Point).AddTo(this);
        gesture.Ended.Subscribe(_ => Release(gesture.Point)).AddTo(this);
    }

    void Release(Vector2 point)
    {
        if (Vector2.Distance(point, downPosition) <= TapDistance)
            (downPosition.X < Screen.Width / 4 ? ClickLeft : ClickRight).Raise(Unit.Default);
    }
}
