namespace Varnel.Ostrel.Avatar;

using System.Runtime.CompilerServices;

/// <summary>Waits for the states of animators that have a controller.</summary>
public static class AnimatorExtension
{
    static readonly ConditionalWeakTable<Animator, Dictionary<int, ReadOnlyReactiveProperty<bool>>> endFlags = [];

    /// <summary>Starts a state, and calls back in the next frame and after one pass; neither once the animator is destroyed.</summary>
    public static void Play(
        this Animator animator, string stateName, int layer, float normalizedTime, Action? nextFrameAction, Action? endAction)
    {
        animator.Play(stateName, normalizedTime, layer);
        if (nextFrameAction != null || endAction != null) FollowAsync().Forget(animator.Gone);

        async Task FollowAsync()
        {
            await Wait.Frames(1, animator.Gone);
            nextFrameAction?.Invoke();
            if (endAction == null) return;

            await Wait.Until(() => animator.IsEnd(layer), animator.Gone);
            endAction();
        }
    }

    /// <summary>True after one full pass, and while the animator sleeps.</summary>
    public static bool IsEnd(this Animator animator, int layerIndex = 0) =>
        !animator.Node.Running || animator.Now(layerIndex).Progress >= 1;

    /// <summary><see cref="IsEnd"/>, read once a frame. All callers share it.</summary>
    public static ReadOnlyReactiveProperty<bool> GetIsEndReactiveProperty(this Animator animator, int layerIndex = 0)
    {
        var flags = endFlags.GetOrCreateValue(animator);
        if (!flags.TryGetValue(layerIndex, out var flag))
            flags[layerIndex] = flag = Observable.EveryValueChanged(animator, it => it.IsEnd(layerIndex), animator.Gone)
                .ToReadOnlyReactiveProperty();
        return flag;
    }
}
