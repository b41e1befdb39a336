/*
 * Moves the camera to a wide view, then shows the avatars and plays their waking clips during the
 * fade. The step ends when the fade is over and the first clip has ended.
 */
namespace Varnel.Ostrel.CharacterCreate;

/// <summary>Day breaks, and the two lights wake up as the two avatars.</summary>
public sealed class WakeupAnimationState(Context context) : AbstractState(context, State.WakeupAnimation)
{
    const float WideSize = 4, IdleBlend = 0.5f;
    const double ZoomTime = 2.2, Pause = 0.5, FadeTime = 1.8;

    static readonly Vector3 Lift = new(0, 0.5f, 0);

    protected override async Task<State> RunAsync()
    {
        await Stage.MoveCameraAsync(Vector2.Zero, WideSize, ZoomTime);
        await WaitAsync(Pause);
        foreach (var avorin in Avorins)
        {
            avorin.Entity.Node.Active = true;
            // Relative to where the avatar stands: y 0 becomes 0.5.
            avorin.SetPosition(avorin.GetPosition() + Lift);
        }
        await Task.WhenAll(PlayOnceAsync(CreationStage.WakeupAnimations, IdleBlend), Stage.FadeAsync(Avorins, FadeTime));
        return State.SelectBodyHeight;
    }
}
