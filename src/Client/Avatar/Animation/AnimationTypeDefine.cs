/*
 * Initialize sorts the known types into lists by the beginnings of their names, and the Get
 * methods draw from those lists. A draw shuffles the groups, takes the first that all the
 * personalities have clips for, and then deals out its roles. The methods ending in Paths turn the
 * dealt types into clip paths, one for each avatar in the order passed. The personalities are
 * walked several times in a draw, so the sequence must give the same avatars in the same order
 * each time.
 */
namespace Varnel.Ostrel.Avatar;

using Varnel.Ostrel.Proto;
using static Varnel.Ostrel.Proto.AnimationType;

/// <summary>
/// Sorts the types of animation into families, and draws actions that several avatars do together. Such a group has one type for each
/// avatar, in the order of the personalities that are passed.
/// </summary>
public static class AnimationTypeDefine
{
    /// <summary>
    /// The sound that goes with a type of animation; types that are not listed have none here.
    /// </summary>
    public static readonly IReadOnlyDictionary<AnimationType, SoundParam> AnimationToSoundParams = new Dictionary<AnimationType, SoundParam>
    {
        [Walk] = Steps(SeType.Walk),
        [Run] = Steps(SeType.Run),
        [BedIdle] = Voice(VoiceType.IdleSleepy),
        [ToiletWalk] = Steps(SeType.Walk),
        [BathWalk] = Steps(SeType.Walk),
        [BedWalk] = Steps(SeType.BedWalk),
        [Turn] = new(SeType.Turn.ToName(), SoundGroup.CharacterSe, loop: false),
        [WaveHand] = Voice(VoiceType.WaveHand),
        [Talk] = Voice(VoiceType.Talking),
    };

    /// <summary>Everyday actions that make a pair too.</summary>
    public static readonly IReadOnlyList<AnimationType[]> ExtraCoordinateActions =
        [[WaveHand, WaveHand], [Rejoice, Rejoice], [AnimationType.Dressup, DressupReactin], [Talk, Talk], [Talk, TalkListen]];

    /// <summary>
    /// These lists are empty until Initialize has run; before that, only ExtraCoordinateActions can
    /// yield a group.
    /// </summary>
    public static IReadOnlyList<AnimationType> SoloSimpleActions { get; private set; } = [];
    public static IReadOnlyList<AnimationType> PersonalityActions { get; private set; } = [];
    public static IReadOnlyList<AnimationType[]> CoordinateActions { get; private set; } = [];

    /// <summary>For two avatars that wear the same perfume.</summary>
    public static IReadOnlyList<AnimationType[]> BivarActions { get; private set; } = [];

    /// <summary>For the four avatars of a visit.</summary>
    public static IReadOnlyList<AnimationType[]> OtherPotIdleTalkAnimations { get; private set; } = [];
    public static IReadOnlyList<AnimationType[]> OtherPotAnimations { get; private set; } = [];

    /// <summary>
    /// Replaces all the lists. Names alone decide the family, so renaming a type can move it to
    /// another list or out of all of them.
    /// </summary>
    public static void Initialize(IReadOnlyCollection<AnimationType> types)
    {
        PersonalityActions = Named(types, "Personality");
        SoloSimpleActions = Named(types, "Solo");
        CoordinateActions = GetCoordAnimations(types, "Duo", ["A", "B"]);
        BivarActions = GetCoordAnimations(types, "Bivar", ["A", "B"]);
        OtherPotIdleTalkAnimations = GetCoordAnimations(types, "VisitIdle", ["A", "B", "C", "D"]);
        OtherPotAnimations = GetCoordAnimations(types, "VisitAction", ["A", "B", "C", "D"]);
    }

    /// <summary>The groups of the types whose names begin alike and end with a role.</summary>
    public static AnimationType[][] GetCoordAnimations(IReadOnlyCollection<AnimationType> types, string start, IReadOnlyList<string> keys)
    {
        // One sorted array for each role, so the same index in each array must belong to the same
        // action.
        var roles = keys.Select(role => Named(types, start, role)).ToArray();
        // Turns roles into groups: [1A, 2A] and [1B, 2B] become [1A, 1B] and [2A, 2B]. Matching is
        // by position and not by name, so every role needs at least as many types as the first, in
        // the same order; a shorter one throws.
        return [.. roles[0].Select((_, i) => roles.Select(role => role[i]).ToArray())];
    }

    /// <summary>Whether everybody can play every role.</summary>
    public static bool IsValidAll(IReadOnlyList<AnimationType> animations, IEnumerable<PersonalityConfig?> personalities) =>
        personalities.All(personality => animations.All(type => personality?.GetAnimationPath(type) is [_, ..]));

    /// <summary>One of the groups that everybody can play, or null.</summary>
    public static AnimationType[]? GetRandomValue(IReadOnlyList<AnimationType[]> src, IEnumerable<PersonalityConfig?> personalities) =>
        Shuffled(src)!.FirstOrDefault(group => IsValidAll(group, personalities));

    public static AnimationType[]? GetRandomCoordAnimations(IEnumerable<PersonalityConfig?> personalities)
    {
        // The first avatar's ratio decides for all: with a ratio of 40, a draw of 30 tries the
        // perfume actions and a draw of 70 doesn't.
        var alike = personalities.FirstOrDefault() is { } first
            && personalities.All(other => other?.PerfumeId == first.PerfumeId) && Dice.Next(0, 100) < first.BivarRatio;
        var pair = alike ? GetRandomValue(BivarActions, personalities) : null;
        // Without a playable perfume group, a draw divisible by 3, such as 42, takes the everyday
        // list and others, such as 43, the Duo list. If the chosen list has nothing playable the
        // result is null; the other isn't tried. The outer shuffle decides who gets which role.
        return Shuffled(pair ?? GetRandomValue(Dice.Next(0, 100) % 3 == 0 ? ExtraCoordinateActions : CoordinateActions, personalities));
    }

    /// <summary>
    /// Unlike GetVisitCoordAnimations, this lets any of the four take any role.
    /// </summary>
    public static AnimationType[]? GetVisitTalkAnimations(IEnumerable<PersonalityConfig?> personalities) =>
        Shuffled(GetRandomValue(OtherPotIdleTalkAnimations, personalities));

    /// <summary>Hosts and guests may swap parts, but each pair stays together.</summary>
    public static AnimationType[]? GetVisitCoordAnimations(IEnumerable<PersonalityConfig?> personalities) =>
        GetRandomValue(OtherPotAnimations, personalities) is [var a, var b, var c, var d]
            ? Dice.Next(0, 2) == 0 ? [c, d, a, b] : [a, b, c, d]
            : null;

    /// <summary>
    /// The group is drawn during the call and only the paths are worked out lazily, so reading the
    /// result twice doesn't draw again.
    /// </summary>
    public static IEnumerable<string> GetRandomCoordAnimationPaths(IEnumerable<PersonalityConfig?> personalities) =>
        ToPaths(GetRandomCoordAnimations(personalities), personalities);

    public static IEnumerable<string> GetVisitTalkAnimationPaths(IEnumerable<PersonalityConfig?> personalities) =>
        ToPaths(GetVisitTalkAnimations(personalities), personalities);

    public static IEnumerable<string> GetVisitCoordAnimationPaths(IEnumerable<PersonalityConfig?> personalities) =>
        ToPaths(GetVisitCoordAnimations(personalities), personalities);

    /// <summary>Each avatar's clip for its role; none without a group.</summary>
    public static IEnumerable<string> ToPaths(IReadOnlyList<AnimationType>? animations, IEnumerable<PersonalityConfig?> personalities) =>
        personalities.Zip(animations ?? [], (personality, type) => personality?.GetAnimationPath(type) ?? "");

    /// <summary>
    /// Steps loop, so they need a Stop by key, unlike voices, which play once.
    /// </summary>
    static SoundParam Steps(SeType type) => new(type.ToName(), SoundGroup.CharacterSe, loop: true);

    static SoundParam Voice(VoiceType type) => new(type.ToName(), SoundGroup.Voice, loop: false);

    /// <summary>
    /// With an empty end, every name passes the last test. Sorting goes by the enum's numbers,
    /// which is what lines up the roles in GetCoordAnimations.
    /// </summary>
    static AnimationType[] Named(IEnumerable<AnimationType> types, string start, string end = "") =>
    [
        .. types.Where(type => type.ToString() is var name
            && name.StartsWith(start, StringComparison.Ordinal) && name.EndsWith(end, StringComparison.Ordinal)).Order(),
    ];

    /// <summary>
    /// Draws one random number for each item and sorts by it into a new array, so the shared lists
    /// keep their order; null stays null.
    /// </summary>
    static T[]? Shuffled<T>(IEnumerable<T>? items) => items?.OrderBy(_ => Dice.Value).ToArray();
}
