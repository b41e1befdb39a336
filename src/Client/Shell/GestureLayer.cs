/*
 * Passes on what the node's tap, flick and transform gestures report as signals of its own, wired
 * up in OnOpen. Changes of the transform gesture are split by the number of touches: one finger
 * scrolls and two pinch. The isScroll flag links the two, so that a scroll is completed when a
 * second finger joins as well as when the gesture ends.
 */
namespace Varnel.Ostrel;

/// <summary>Lies below the screens and turns touches that pass them into moves of the scene's camera.</summary>
[Screen(SubLayerType.Gesture, LayerType.Back)]
public sealed class GestureLayer : AbstractSubLayer
{
    TransformGesture? transformGesture;

    /// <summary>A one-finger move is under way.</summary>
    bool isScroll;

    public override bool IgnoreBack => true;

    public Signal<Vector2> OnScreenTapped { get; } = new() { LogsFailures = true };
    public Signal<Vector2> OnTransformStarted { get; } = new() { LogsFailures = true };

    /// <summary>One finger has moved by so much.</summary>
    public Signal<Vector3> OnTransform { get; } = new() { LogsFailures = true };
    public Signal<Vector2> OnTransformCompleted { get; } = new() { LogsFailures = true };

    /// <summary>Two fingers have changed their distance by this factor.</summary>
    public Signal<float> OnPinch { get; } = new() { LogsFailures = true };
    public Signal<(Vector2 Point, Vector2 Flick)> OnFlicked { get; } = new() { LogsFailures = true };

    /// <summary>The camera in whose units moves are reported.</summary>
    public void SetSpace(Camera? camera) => transformGesture?.Space = camera;

    protected override Task OnOpen()
    {
        // Each gesture is optional: a node without it leaves its signals silent.
        if (Node.Get<TapGesture>() is { } tap) tap.Ended.Subscribe(_ => OnScreenTapped.Raise(tap.Point)).AddTo(this);
        if (Node.Get<FlickGesture>() is { } flick) flick.Ended.Subscribe(_ => OnFlicked.Raise((flick.Point, flick.Flick))).AddTo(this);
        transformGesture = Node.Get<TransformGesture>();
        if (transformGesture is { } transform)
        {
            transform.Began.Subscribe(_ => OnTransformStarted.Raise(transform.Point)).AddTo(this);
            transform.Changed.Subscribe(_ => TransformStateChanged(transform)).AddTo(this);
            transform.Ended.Subscribe(_ =>
            {
                // A scroll that turned into a pinch was completed when the second finger came, so
                // it isn't reported again.
                if (isScroll) OnTransformCompleted.Raise(transform.Point);
            }).AddTo(this);
        }
        return base.OnOpen();
    }

    void TransformStateChanged(TransformGesture transform)
    {
        var move = transform.Delta;
        if (move == Vector2.Zero) return;

        // One finger moves, then a second joins: OnTransform is raised, then OnTransformCompleted
        // and OnPinch, then OnPinch alone. Three or more touches raise nothing and leave isScroll
        // as it was.
        switch (transform.Touches)
        {
            case 1:
                isScroll = true;
                OnTransform.Raise(new(move, 0));
                break;
            case 2:
                if (isScroll) OnTransformCompleted.Raise(transform.Point);
                isScroll = false;
                OnPinch.Raise(transform.Scale);
                break;
        }
    }
}
