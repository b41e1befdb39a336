namespace Varnel.Ostrel.Avatar;

/// <summary>Lies on a controller's state and reports when it is entered, has made its first pass, and is left.</summary>
public sealed class AvorinStateMachine : StateHook
{
    readonly Signal<StateNow> entered = new(), exited = new();
    readonly Signal<Unit> loopEnded = new();
    bool isLoopEnd;

    public Observable<StateNow> OnStateEnterObservable => entered;

    /// <summary>Once for each entry, and not while a fade runs.</summary>
    public Observable<Unit> OnLoopEndObservable => loopEnded;
    public Observable<StateNow> OnStateExitObservable => exited;

    /// <summary>1 is one pass.</summary>
    public float NormalizedTime { get; set; }

    public override void OnEnter(Animator animator, StateNow state)
    {
        entered.Raise(state);
        isLoopEnd = false;
    }

    public override void OnUpdate(Animator animator, StateNow state)
    {
        NormalizedTime = (float)state.Progress;
        if (state.Fading || isLoopEnd || state.Progress < 1) return;

        isLoopEnd = true;
        loopEnded.Raise(default);
    }

    public override void OnExit(Animator animator, StateNow state) => exited.Raise(state);
}
