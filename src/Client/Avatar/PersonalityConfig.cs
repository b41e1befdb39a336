namespace Varnel.Ostrel.Avatar;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>How the avatars that wear one perfume behave.</summary>
public sealed class PersonalityConfig(
    string perfumeId,
    IReadOnlyDictionary<AnimationType, string> animations,
    IReadOnlyDictionary<AnimationType, AnimationType> overrideType,
    PersonalityParameter param,
    IEnumerable<string> objectPaths,
    IEnumerable<string> ignoreItems)
{
    public string PerfumeId => perfumeId;
    public float MoveSpeed => param.MoveSpeed;
    public int ActionValue => param.ActionValue;
    public int SitRatio => param.SitRatio;
    public int PersonalityRatio => param.PersonalityRatio;
    public int BivarRatio => param.BivarRatio;

    /// <summary>What the avatar carries, each as "slot@node@template".</summary>
    public IReadOnlyList<string> PerfumeObjectPaths { get; } = [.. objectPaths];

    /// <summary>Worn items that make way for it.</summary>
    public IReadOnlyList<string> IgnoreItems { get; } = [.. ignoreItems];

    public string GetAnimationPath(AnimationType type) => animations.GetValueOrDefault(type, "");

    /// <summary>The type whose clip this one borrows, and so its sound; else itself.</summary>
    public AnimationType GetOverrideType(AnimationType type) => overrideType.GetValueOrDefault(type, type);
}
