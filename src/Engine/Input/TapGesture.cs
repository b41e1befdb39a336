namespace Engine;

/// <summary>A short touch in one place. Only <see cref="Gesture.Ended"/> is raised.</summary>
public sealed class TapGesture : Gesture
{
    const double Longest = 0.5;

    bool strayed;

    private protected override void OnPress(in Touch touch) => strayed = false;

    private protected override void OnMove(in Touch touch) => strayed |= Vector2.Distance(touch.Point, From) > Pointer.Slack;

    private protected override void OnRelease(in Touch touch)
    {
        if (!strayed && Time.Now - Since <= Longest) Ended.Raise(Unit.Default);
    }
}
