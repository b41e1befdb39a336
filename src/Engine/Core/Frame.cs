namespace Engine;

/// <summary>Where the engine's folders take their turn in a frame.</summary>
static class Frame
{
    public static void Input() => Device.Listen();
    public static void Tweens() => Tween.Step();
    public static void NewTweens() => Tween.StepNew();
    public static void Poses()
    {
        Animator.StepAll();
        Timeline.StepAll();
    }
    public static void Layouts() { }
    public static void Paint() => Painting.Frame();
}
