namespace Varnel.Ostrel.Tutorial;

/// <summary>Darkens the screen except for one rectangle, the only place where taps get through. Whoever opens it closes it.</summary>
[Screen(SubLayerType.TutorialFocus, LayerType.Middle)]
public sealed class TutorialFocusLayer : AbstractSubLayer
{
    const float StartScale = 20;
    const double CloseInSeconds = 0.4;

    [FromTemplate] Box focus = null!;

    /// <summary>Closes in on a rectangle, counted from the middle of the target.</summary>
    public void SetFocus(Node parent, Vector2 offset, Vector2 focusSize)
    {
        Tween.Kill(focus);
        focus.SetParent(parent);
        focus.Shift = offset;
        focus.Grow = focusSize;
        focus.Scale = new(StartScale, StartScale, 1);
        focus.Active = true;
        CloseInAsync().Forget(Gone);
    }

    protected override void OnBack(BackReason reason) { }

    protected override Task OnClose(bool force)
    {
        // It may still hang under the target.
        focus.Destroy();
        return base.OnClose(force);
    }

    async Task CloseInAsync()
    {
        // The target's layout settles within a frame, and the frame moves along.
        await Wait.Frames(1, Gone);
        focus.SetParent(Node, keepWorld: true);
        await focus.TweenScale(Vector3.One, CloseInSeconds);
    }
}
