namespace Varnel.Ostrel.CharacterCreate;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;

/// <summary>An avatar that only acts in a scene and never changes its clothes. Disposing it destroys the figure.</summary>
public sealed class TutorialAvorin : IDisposable
{
    const float BlendTime = 0.1f;

    readonly Avorin entity;

    public TutorialAvorin(Avorin entity)
    {
        this.entity = entity;
        entity.Render.UpdateOrderForce("", 0);
    }

    public void Dispose() => entity.Node.Destroy();

    public void PlayAnimation(AnimationType animation, float blendTime, bool loop, Action? onFinish = null) =>
        entity.Animation.Play(animation, blendTime, loop, onFinish);

    /// <param name="onEnd">Without it the avatar goes back to standing.</param>
    public void PlayAnimationOneShot(AnimationType animation, Action? onEnd = null) =>
        PlayAnimation(animation, BlendTime, loop: false, onEnd ?? (() => PlayAnimation(AnimationType.Idle, BlendTime, loop: true)));

    public IEnumerable<string> GetAnimationPaths(IEnumerable<AnimationType> types) => entity.Animation.GetAnimationPaths(types).Distinct();

    /// <summary>In the world.</summary>
    public Vector3 GetPosition() => entity.Node.WorldPosition;

    public void SetPosition(Vector3 position) => entity.Node.WorldPosition = position;

    public float GetScale() => entity.GetScale();

    public void SetScale(float scale) => entity.SetScale(scale);

    public AvorinDef.Direction GetDirection() => entity.GetDirection();

    public void SetDirection(AvorinDef.Direction direction) => entity.SetDirection(direction);
}
