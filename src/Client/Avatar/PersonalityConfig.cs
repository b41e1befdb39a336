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
    const int MostDraws = 30;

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

    public bool TryGetSoundParam(AnimationType type, out SoundParam sound) =>
        AnimationTypeDefine.AnimationToSoundParams.TryGetValue(GetOverrideType(type), out sound);

    public IEnumerable<SoundParam> GetSounds() => AnimationTypeDefine.AnimationToSoundParams.Values;

    /// <summary>The maximum is excluded; the ignored number comes only if there is no other.</summary>
    public static int GetRandomValue(int min, int max, int ignore)
    {
        if (ignore < min || ignore >= max || max - min == 1) return Dice.Next(min, max);

        var value = Dice.Next(min, max - 1);
        return value < ignore ? value : value + 1;
    }

    /// <summary>A random one of the types that has a clip, or None.</summary>
    public AnimationType GetValidValue(IReadOnlyList<AnimationType> types)
    {
        for (var draws = 0; draws < MostDraws && types.Count > 0; draws++)
            if (types[Dice.Next(0, types.Count)] is var type && GetAnimationPath(type) != "") return type;
        return AnimationType.None;
    }

    public AnimationType GetPersonalityAction() => GetValidValue(AnimationTypeDefine.PersonalityActions);

    /// <summary>Goes through the personality's actions in turn. Returns the index to pass next time.</summary>
    public int GetPersonalityAction(int index, out AnimationType type)
    {
        var actions = AnimationTypeDefine.PersonalityActions;
        while (index < actions.Count)
        {
            type = actions[index++];
            if (GetAnimationPath(type) != "") return index;
        }
        type = actions[0];
        return 1;
    }

    public AnimationType GetSoloSimpleActoin() => GetValidValue(AnimationTypeDefine.SoloSimpleActions);

    /// <summary>The clip of something to do alone: one time in five a run, else by the personality's ratios.</summary>
    public string GetSoloSimpleActionPath()
    {
        if (Dice.Next(0, 5) == 0) return GetAnimationPath(AnimationType.Run);

        var roll = Dice.Next(0, 100);
        if (roll < SitRatio) return GetAnimationPath(AnimationType.Sitting);
        return GetAnimationPath(roll < SitRatio + PersonalityRatio ? GetPersonalityAction() : GetSoloSimpleActoin());
    }
}
