namespace Engine;

/// <summary>
/// Drags and zooms. Without a camera <see cref="Delta"/> counts 100 points as 1, with one it is in the world's units
/// and adds up until it is worth a step.
/// </summary>
public sealed class TransformGesture : Gesture
{
    /// <summary>Smaller steps are dropped by those who move rooms, so they are kept back here.</summary>
    const float LeastStep = 0.021f;
    const float NotchScale = 1.1f, NotchDelta = 0.03f;

    Vector2 kept;
    bool moving;
    float turned;

    [FromTemplate] public Camera? Space { get; set; }
    public Vector2 Delta { get; private set; }
    public float Scale { get; private set; } = 1;

    private protected override void OnPress(in Touch touch)
    {
        moving = false;
        kept = default;
        Scale = 1;
    }

    private protected override void OnMove(in Touch touch)
    {
        if (!moving)
        {
            if (Vector2.Distance(touch.Point, From) <= Pointer.Slack) return;

            // The room then lies under the finger where it was touched.
            moving = true;
            kept = InSpace(From, touch.Point);
            Delta = default;
            Began.Raise(Unit.Default);
        }
        else kept += InSpace(touch.Point - touch.Delta, touch.Point);

        var step = kept;
        if (Space != null)
        {
            if (Math.Abs(step.X) < LeastStep) step.X = 0;
            if (Math.Abs(step.Y) < LeastStep) step.Y = 0;
        }
        if (step == default) return;

        kept -= step;
        Delta = step;
        Changed.Raise(Unit.Default);
    }

    private protected override void OnRelease(in Touch touch)
    {
        if (!moving) return;

        moving = false;
        Delta = default;
        Ended.Raise(Unit.Default);
    }

    /// <summary>The wheel emulates a pinch: a notch is one small step.</summary>
    internal override bool Wheel(Vector2 point, float notches)
    {
        // Touchpads turn by parts of a notch.
        turned += notches;
        var whole = (int)turned;
        turned -= whole;
        if (whole == 0) return true;

        // A finger may hold on to the room meanwhile.
        var fingers = Touches;
        Point = point;
        Touches = 2;
        Began.Raise(Unit.Default);
        for (var left = Math.Abs(whole); left > 0; left--)
        {
            (Scale, Delta) = whole > 0 ? (NotchScale, new(0, NotchDelta)) : (1 / NotchScale, new Vector2(0, -NotchDelta));
            Changed.Raise(Unit.Default);
        }
        Scale = 1;
        Delta = default;
        Ended.Raise(Unit.Default);
        Touches = fingers;
        return true;
    }

    Vector2 InSpace(Vector2 from, Vector2 to) =>
        Space.Live() is { } camera ? (camera.ToWorld(to) - camera.ToWorld(from)).Flat() : (to - from) / 100;
}
