namespace Engine;

/// <summary>Where the engine's folders take their turn in a frame.</summary>
static class Frame
{
    public static void Input() => Touches.Step();
    public static void Tweens() => Tween.Step();
    public static void NewTweens() => Tween.StepNew();
    public static void Layouts() => Layout.Step();
    public static void Paint() => Painting.Frame();

    public static void Poses()
    {
        Animator.StepAll();
        Timeline.StepAll();
    }
}
