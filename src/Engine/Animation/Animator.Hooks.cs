/*
 * Reports state changes to per-state hooks: Enter only marks a change, and TellHooks, which Show
 * runs after following transitions, turns the mark into an exit and an enter, or else sends an
 * update.
 */
namespace Engine;

public partial class Animator
{
    readonly Dictionary<ControllerState, StateHook> hooks = [];
    StateHook? hearing;
    StateNow told;
    bool entered;

    /// <summary>The first state hook of this type; null until its state has been entered.</summary>
    public T? Hook<T>() where T : StateHook => hooks.Values.OfType<T>().FirstOrDefault();

    void TellHooks()
    {
        try
        {
            if (entered) hearing?.OnExit(this, told);
            told = Now();
            if (!entered) hearing?.OnUpdate(this, told);
            else
            {
                // Cleared before OnEnter runs, so a state that the hook itself starts there is
                // reported by the next call.
                entered = false;
                hearing = state?.Hook == null ? null : HookOf(state);
                hearing?.OnEnter(this, told);
            }
        }
        catch (Exception failure)
        {
            Log.Error($"{Node.Path}: the hook of state '{told.Name}' failed: {failure}");
        }
    }

    StateHook HookOf(ControllerState state)
    {
        if (!hooks.TryGetValue(state, out var hook)) hooks.Add(state, hook = Fields.CopyOf(state.Hook!));
        return hook;
    }
}
