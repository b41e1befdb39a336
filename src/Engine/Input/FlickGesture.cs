namespace Engine;

/// <summary>A quick swipe. Only <see cref="Gesture.Ended"/> is raised.</summary>
public sealed class FlickGesture : Gesture
{
    internal const double Longest = 0.25;
    internal const float Least = 60;

    readonly Queue<(double Time, Vector2 Point)> trail = [];

    [FromTemplate] public bool HorizontalOnly { get; set; }

    /// <summary>From where the finger was a quarter of a second before its release to there, in points.</summary>
    public Vector2 Flick { get; private set; }

    private protected override void OnPress(in Touch touch)
    {
        trail.Clear();
        trail.Enqueue((Time.Now, touch.Point));
    }

    private protected override void OnMove(in Touch touch)
    {
        Forget();
        trail.Enqueue((Time.Now, touch.Point));
    }

    private protected override void OnRelease(in Touch touch)
    {
        Forget();
        var (since, from) = trail.Peek();
        var way = touch.Point - from;
        if (HorizontalOnly) way.Y = 0;
        if (Time.Now - since > Longest || way.Length() < Least) return;

        Flick = way;
        Ended.Raise(Unit.Default);
    }

    void Forget()
    {
        while (trail.Count > 1 && Time.Now - trail.Peek().Time > Longest) trail.Dequeue();
    }
}
