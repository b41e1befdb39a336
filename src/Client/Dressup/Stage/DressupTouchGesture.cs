namespace Varnel.Ostrel.Dressup;

/// <summary>Reports what fingers and the wheel do on one area. Each of its gestures may be missing.</summary>
public sealed class DressupTouchGesture : Component
{
    [FromTemplate] TapGesture? tapGesture = null;
    [FromTemplate] FlickGesture? flickGesture = null;
    [FromTemplate] TransformGesture? transformGesture = null;

    public Signal<Vector2> OnTapped { get; } = new();
    public Signal<(Vector2 Point, Vector2 Flick)> OnFlicked { get; } = new();

    /// <summary>A step of one finger, with 100 points as 1.</summary>
    public Signal<Vector2> OnTransform { get; } = new();

    /// <summary>A step of two fingers: the sum of its two directions, not a factor.</summary>
    public Signal<float> OnPinch { get; } = new();

    protected override void OnCreate()
    {
        tapGesture?.Ended.Subscribe(_ => OnTapped.Raise(tapGesture.Point)).AddTo(this);
        flickGesture?.Ended.Subscribe(_ => OnFlicked.Raise((flickGesture.Point, flickGesture.Flick))).AddTo(this);
        transformGesture?.Changed.Subscribe(_ => ReportStep(transformGesture)).AddTo(this);
    }

    void ReportStep(TransformGesture gesture)
    {
        if (gesture.Delta == Vector2.Zero) return;

        if (gesture.Touches == 1) OnTransform.Raise(gesture.Delta);
        else if (gesture.Touches == 2) OnPinch.Raise(gesture.Delta.X + gesture.Delta.Y);
    }
}
