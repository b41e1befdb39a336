namespace Engine;

/// <summary>Watches a state of a controller. Each animator has its own.</summary>
public abstract class StateHook
{
    public virtual void OnEnter(Animator animator, StateNow state) { }

    /// <summary>Called in each frame after the first.</summary>
    public virtual void OnUpdate(Animator animator, StateNow state) { }

    public virtual void OnExit(Animator animator, StateNow state) { }
}
