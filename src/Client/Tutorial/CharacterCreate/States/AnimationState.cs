namespace Varnel.Ostrel.CharacterCreate;

/// <summary>The opening: the heart beats, two lights are born in it, and the narrator asks who they are.</summary>
public sealed class AnimationState(Context context) : AbstractState(context, State.StartAnimation)
{
    const string Heartbeat = "heart_loop_conservative";
    const int BeatsBeforeLights = 2;
    const double LightsTime = 2, NarrationDelay = 1;

    protected override async Task<State> RunAsync()
    {
        Stage.Animator.Play(Heartbeat);
        await Wait.Until(() => Stage.Animator.Now().Progress >= BeatsBeforeLights, Gone);
        await Tween.Value(this, 0f, 1f, LightsTime, Stage.SetLights);
        await WaitAsync(NarrationDelay);
        foreach (var pages in Message.StartAnimation) await TellAsync(pages);
        return State.SelectFashionPreset1;
    }
}
