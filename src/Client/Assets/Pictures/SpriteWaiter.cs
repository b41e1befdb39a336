/*
 * Finds an item's sprite by building its bundle path and asset name from type, size and id.
 * LoadIconAsync asks the cache first, then loads and stores the result by SetCache on its way to
 * the subscriber. Only size S is cached, in one ordered dictionary whose front is dropped when it
 * grows too long.
 */
namespace Varnel.Ostrel;

using System.Diagnostics.CodeAnalysis;
using Corvel.Asset;

/// <summary>Loads the pictures of items, badges, fruits and tickets. Small ones fill long lists, so it remembers them.</summary>
public sealed class SpriteWaiter() : AssetWaiter<Sprite>("")
{
    const int CacheLimit = 300, CleanCount = 51;

    static readonly Dictionary<IconType, string> folders = new()
    {
        [IconType.System] = "system",
        [IconType.Fashion] = "fashion",
        [IconType.Pot] = "pot",
        [IconType.Badge] = "badge",
        [IconType.Fruit] = "fruit",
        [IconType.Perfume] = "perfume",
        [IconType.EventTicket] = "event_ticket",
    };

    // The most recently used come last.
    readonly OrderedDictionary<string, Sprite> smallCache = [];

    /// <summary>Whether a sprite is this item's picture in this size, and still loaded.</summary>
    public static bool IsIconOf(Sprite? sprite, IconSize iconSize, string id) =>
        sprite.Live()?.Name.Equals($"{id}_{Letter(iconSize)}", StringComparison.OrdinalIgnoreCase) == true;

    public Observable<Sprite?> LoadIconAsync(IconType type, IconSize iconSize, string id, string variant)
    {
        if (TryGetCache(iconSize, id, variant, out var known)) return Observable.Return<Sprite?>(known);
        // A type without a folder or an id without a group gives null, and nothing is loaded.
        if (!folders.TryGetValue(type, out var folder) || ItemBundle.Group(id) is not (not "" and var group))
            return Observable.Return<Sprite?>(null);

        var size = Letter(iconSize);
        // For Fruit in size S with the id "a" and the group "g" this loads "a_s" from
        // "fruit/thumbs_s/g".
        return LoadAsync($"{folder}/thumbs_{size}/{group}", $"{id}_{size}", variant).Do(sprite => SetCache(iconSize, id, variant, sprite));
    }

    public Observable<Sprite?> LoadIconExAsync(IconType type, IconSize iconSize, string id) => LoadIconAsync(type, iconSize, id, "ex");

    public bool TryGetCache(IconSize iconSize, string assetName, string variant, [NotNullWhen(true)] out Sprite? sprite)
    {
        var key = CacheKey(assetName, variant);
        // A sprite that has been unloaded counts as a miss; its entry stays until SetCache
        // replaces it.
        sprite = iconSize == IconSize.S ? smallCache.GetValueOrDefault(key).Live() : null;
        if (sprite is null) return false;

        // Removed and added again, because setting the value of a known key would leave it at its
        // old place in the order.
        smallCache.Remove(key);
        smallCache.Add(key, sprite);
        return true;
    }

    public void SetCache(IconSize iconSize, string assetName, string variant, Sprite? sprite)
    {
        if (iconSize != IconSize.S || sprite is null) return;

        var key = CacheKey(assetName, variant);
        smallCache.Remove(key);
        smallCache.Add(key, sprite);
        if (smallCache.Count <= CacheLimit) return;

        // The 301st entry sets this off, and 250 remain, so the next 50 new ones need no clearing.
        for (var i = 0; i < CleanCount; i++) smallCache.RemoveAt(0);
    }

    public void ClearCache() => smallCache.Clear();

    static char Letter(IconSize iconSize) => iconSize == IconSize.S ? 's' : 'l';

    /// <summary>
    /// The id "a" with the variant "ex" becomes "a.ex". The size can be left out because only S is
    /// stored.
    /// </summary>
    static string CacheKey(string id, string variant) => variant == "" ? id : $"{id}.{variant}";
}
