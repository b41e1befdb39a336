namespace Varnel.Ostrel.Room;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;

/// <summary>What the scripted scenes of a room do with several avatars at once.</summary>
public static class ActionComponent
{
    public const float BlendTime = 0.1f;

    public static Avorin GetLeftAvorin(IEnumerable<Avorin> avorins) => avorins.MinBy(avorin => avorin.Node.WorldPosition.X)!;

    public static Avorin GetRightAvorin(IEnumerable<Avorin> avorins) => avorins.MaxBy(avorin => avorin.Node.WorldPosition.X)!;

    /// <summary>A scene with avatars ends silently when they are destroyed, which they are together.</summary>
    public static CancellationToken Lifetime(IReadOnlyList<Avorin> avorins) => avorins.Count > 0 ? avorins[0].Gone : default;

    public static Task PlayAnimationTogether(IReadOnlyList<Avorin> avorins, AnimationType animation, float startNormalizeTime = 0) =>
        PlayAnimationTogether(avorins, [.. avorins.Select(_ => animation)], startNormalizeTime);

    /// <summary>Each avatar plays the animation at its index; ends when all have finished.</summary>
    public static Task PlayAnimationTogether(IReadOnlyList<Avorin> avorins, AnimationType[] animations, float startNormalizeTime = 0) =>
        Task.WhenAll(avorins.Select((avorin, index) => PlayAnimationAsync(avorin, animations[index], startNormalizeTime)));

    /// <summary>The name of an avatar's place in a piece of furniture, and of its track in a timeline.</summary>
    internal static string AnchorName(int index) => $"Avorin{index + 1}";

    static async Task PlayAnimationAsync(Avorin avorin, AnimationType type, float startNormalizeTime)
    {
        var hasEnded = false;
        avorin.Animation.Play(type, startNormalizeTime, BlendTime, loop: false, () => hasEnded = true);
        // The player may send the avatar elsewhere meanwhile. What takes an animation's place ends it without a word.
        await Wait.Until(() => hasEnded || avorin.Animation.CurrentType != type, avorin.Gone);
    }
}
