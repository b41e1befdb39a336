namespace Varnel.Ostrel.Room;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;

/// <summary>Plays animations one after another. When disposed it plays on, until another animation replaces it.</summary>
public sealed class AnimationAction : IAgentAction
{
    readonly Avorin target;
    readonly AnimationType[] animations;
    readonly bool loop;
    readonly Action? onFinish;

    public AnimationAction(Avorin target, OrderType type, AnimationType[] animations, bool loop, Action? onFinish)
    {
        this.target = target;
        this.animations = animations;
        this.onFinish = onFinish;
        // Animations without a clip end at once, so a loop of only those would never return.
        this.loop = loop && target.Animation.GetAnimationPaths(animations).Any();
        Type = type;
        Play(0);
    }

    public OrderType Type { get; }
    public bool Disposed { get; private set; }

    public void Dispose() => Disposed = true;

    void Play(int index)
    {
        if (loop) index %= animations.Length;
        if (index < animations.Length)
        {
            target.Animation.Play(animations[index], ActionComponent.BlendTime, loop: false, () => Play(index + 1));
            return;
        }
        Dispose();
        onFinish?.Invoke();
    }
}
