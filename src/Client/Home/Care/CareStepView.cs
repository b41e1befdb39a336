namespace Varnel.Ostrel.Home;

/// <summary>One step of the care cycle: the bar of the wait for it, and its need.</summary>
public sealed class CareStepView : Component
{
    [FromTemplate] Slider bar = null!;
    [FromTemplate] Image icon = null!;
    [FromTemplate] Node question = null!;

    Animator Animator => field ??= Node.Get<Animator>()!;

    public void Show(Sprite? need, float progress, bool isDone)
    {
        question.Active = false;
        icon.Node.Active = true;
        icon.Sprite = need;
        bar.Value = progress;
        if (isDone) Animator.Play("CareProgressHeader_check_purple");
    }

    public void PlayCheck() => Animator.Play("CareProgressHeader_check");
}
