namespace Varnel.Ostrel.Avatar;

using Varnel.Ostrel.Proto;

/// <summary>What an avatar in a laid-out view plays: its types in turn or at random, once or for ever.</summary>
public sealed class AvatarAnimationPreset(bool isLoop, bool isRandom, params AnimationType[] types)
{
    public AnimationType[] Types = types;
    public bool IsLoop = isLoop;
    public bool IsRandom = isRandom;

    public AvatarAnimationPreset() : this(isLoop: false, isRandom: false) { }

    public AvatarAnimationPreset(AvatarAnimationPreset other) : this(other.IsLoop, other.IsRandom, [.. other.Types]) { }
}
