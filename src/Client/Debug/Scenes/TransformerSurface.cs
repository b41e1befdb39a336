/*
 * Picks one Transformer when a press or a gesture of several fingers begins, and applies each
 * later change of the gesture to its node. The pick holds until the next one, even if the finger
 * leaves the area meanwhile.
 */
namespace Varnel.Ostrel.Develop;

/// <summary>Lies over a scene and hands drags and the wheel to the smallest <see cref="Transformer"/> under the finger.</summary>
public sealed class TransformerSurface : Component
{
    Transformer? held;

    protected override void OnCreate()
    {
        var press = Node.Get<PressGesture>()!;
        var gesture = Node.Get<TransformGesture>()!;
        press.Began.Subscribe(_ => held = Find(press.Point)).AddTo(this);
        // Several fingers pick anew at the gesture's own point, which may lie over something other
        // than the first press did.
        gesture.Began.Where(_ => gesture.Touches > 1).Subscribe(_ => held = Find(gesture.Point)).AddTo(this);
        gesture.Changed.Subscribe(_ =>
        {
            // Nothing was under the finger, or the node is gone by now.
            if (held.Live()?.Node is not { } node) return;

            // Factors multiply: two changes of 1.1 make 1.21. Z keeps its scale.
            if (gesture.Touches > 1) node.Scale *= new Vector3(gesture.Scale, gesture.Scale, 1);
            else node.WorldPosition += new Vector3(gesture.Delta, 0);
        }).AddTo(this);
    }

    /// <summary>
    /// Null if nothing covers the point, and the drag then moves nothing. Sizes are compared in
    /// each node's own space, whatever its scale: a dummy's 2 × 3 = 6 beats the 14.61 × 31.66 ≈ 463
    /// of ZqfViewer's backdrop.
    /// </summary>
    Transformer? Find(Vector2 point)
    {
        var camera = Node.Get<TransformGesture>()!.Space = Camera.Main!;
        return Node.Above<AbstractScene>()!.Node.Below<Transformer>()
            .Where(transformer => transformer.Covers(camera.ToWorld(point)))
            .MinBy(transformer => transformer.Area.Width * transformer.Area.Height);
    }
}
