namespace Varnel.Ostrel.Avatar;

/// <summary>
/// Lies beside the avatar's animator, where timelines call the methods that are named like their events. Without a core it ignores them.
/// </summary>
public sealed class AvorinActionEvent : Component
{
    AvorinActionEventCore? core;

    public void SetCore(AvorinActionEventCore? to) => core = to;

    public void AddObject(ClipEvent what) => Forward(what);
    public void DelObject(ClipEvent what) => Forward(what);
    public void DelObjectAll(ClipEvent what) => Forward(what);
    public void PlaySE(ClipEvent what) => Forward(what);
    public void PlaySystemSE(ClipEvent what) => Forward(what);
    public void PlayVoice(ClipEvent what) => Forward(what);
    public void StandUp(ClipEvent what) => Forward(what);
    public void SitDown(ClipEvent what) => Forward(what);
    public void Direction(ClipEvent what) => Forward(what);
    public void FlipDirectionLR(ClipEvent what) => Forward(what);
    public void PauseSpring(ClipEvent what) => Forward(what);
    public void ResumeSpring(ClipEvent what) => Forward(what);

    void Forward(ClipEvent what) => core?.Action(what, pause: false);
}
