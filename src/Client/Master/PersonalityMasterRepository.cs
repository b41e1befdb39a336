/*
 * Answers which animation clip, parameters, object paths and ignored items belong to a
 * personality. UpdateMaster sorts the server's list into four dictionaries keyed by personality
 * id, and CreateConfig gathers them into one object. Both it and GetAnimationPath find clips
 * through Resolve, which follows aliases and falls back to the default personality.
 */
namespace Varnel.Ostrel.Master;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>
/// What avatars do by their perfume. An entry names a clip or, as an alias, another type; the default personality fills the gaps.
/// </summary>
public sealed class PersonalityMasterRepository : IMasterRepository<PersonalityMasterList>, IPersonalityMasterHolder
{
    public const string DefaultId = "0000-0-000-PP";

    static readonly AnimationType[] types = [.. Enum.GetValues<AnimationType>().Where(type => type != AnimationType.None)];

    readonly Dictionary<string, Dictionary<AnimationType, string>> animationSettingCache = [];
    readonly Dictionary<string, PersonalityParameter> paramatersCache = [];
    readonly Dictionary<string, IReadOnlyList<string>> objectPathsCache = [];
    readonly Dictionary<string, IReadOnlyList<string>> ignoreItemCache = [];

    public PersonalityMasterRepository() => AnimationTypeDefine.Initialize(types);

    public void UpdateMaster(PersonalityMasterList reply, long currentTime)
    {
        Clear();
        foreach (var item in reply.List)
        {
            var animations = animationSettingCache[item.Id] = [];
            // A name that is no animation type here is skipped, so it doesn't stop the rest from
            // loading.
            foreach (var (name, value) in item.Animations)
                if (WireNames.TryParse<AnimationType>(name, out var type)) animations[type] = value;

            // If an id comes twice, the later entry decides, even when it has no parameters.
            if (item.Param != null) paramatersCache[item.Id] = item.Param;
            else paramatersCache.Remove(item.Id);
            if (item.ObjectPathList.Count > 0) objectPathsCache[item.Id] = item.ObjectPathList;
            if (item.IgnoreItems.Count > 0) ignoreItemCache[item.Id] = item.IgnoreItems;
        }
    }

    public void Clear()
    {
        animationSettingCache.Clear();
        paramatersCache.Clear();
        objectPathsCache.Clear();
        ignoreItemCache.Clear();
    }

    /// <summary>
    /// Empty if the personality is unknown, has no entry for the type even by default, or its
    /// aliases form a circle.
    /// </summary>
    public string GetAnimationPath(string personalityId, AnimationType animation) => Resolve(personalityId, animation).Path;

    public PersonalityConfig? CreateConfig(string personalityId)
    {
        if (!animationSettingCache.ContainsKey(personalityId)) return null;

        var animations = new Dictionary<AnimationType, string>();
        var overrides = new Dictionary<AnimationType, AnimationType>();
        foreach (var type in types)
        {
            var (path, last) = Resolve(personalityId, type);
            if (path == "") continue;

            animations[type] = path;
            // If A names B and B holds clip x, A gets the path x and an override from A to B.
            if (last != type) overrides[type] = last;
        }
        // Parameters fall back to the default personality's and then to empty ones, but paths and
        // ignored items have no such fallback.
        return new PersonalityConfig(
            personalityId, animations, overrides,
            paramatersCache.GetValueOrDefault(personalityId) ?? paramatersCache.GetValueOrDefault(DefaultId) ?? new(),
            objectPathsCache.GetValueOrDefault(personalityId, []), ignoreItemCache.GetValueOrDefault(personalityId, []));
    }

    /// <summary>Follows the aliases to a clip, and gives the type that it belongs to. Aliases that lead in a circle lead nowhere.</summary>
    (string Path, AnimationType Type) Resolve(string id, AnimationType type)
    {
        // An unknown personality gets nothing, not the default's clips.
        if (!animationSettingCache.TryGetValue(id, out var own)) return ("", type);

        var common = animationSettingCache.GetValueOrDefault(DefaultId);
        // Bounds circular aliases. With three types it makes four lookups, enough for any chain
        // that repeats no type.
        for (var steps = 0; steps <= types.Length; steps++)
        {
            var entry = own.GetValueOrDefault(type, "");
            // The fallback is applied at each step, so a personality's own alias can end at a clip
            // of the default one.
            if (entry == "") entry = common?.GetValueOrDefault(type, "") ?? "";
            if (!WireNames.TryParse<AnimationType>(entry, out var alias)) return (entry, type);

            type = alias;
        }
        return ("", type);
    }
}
