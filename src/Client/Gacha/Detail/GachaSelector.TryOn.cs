/*
 * Offers a try-on of the theme's furniture or clothes on the player's own room or avatars, and
 * leaves for it with a string that leads back here. ChooseTryOnAsync asks which of the two, and
 * GotoTryOn gathers the prizes and presents of that kind and hands them to the app's handlers.
 * WayBack describes the present theme, tab and status.
 */
namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Gacha;
using Varnel.Ostrel.Shop;

// Takes the theme's items to the player's own avatars or room, with the way back to this gacha.
partial class GachaSelector
{
    /// <summary>
    /// Mix stands in both lists, so a mixed gacha can be tried on either way.
    /// </summary>
    static readonly GachaType[] RoomTypes = [GachaType.Pot, GachaType.Mix, GachaType.PotA, GachaType.PotB];
    static readonly GachaType[] FashionTypes =
        [GachaType.Fashion, GachaType.FashionA, GachaType.FashionB, GachaType.Mix, GachaType.FashionPair];

    void OnTryOn() => ChooseTryOnAsync().Forget(Cleared);

    async Task ChooseTryOnAsync()
    {
        var choice = await ShowAsync<LootboxTryOnSelectLayer>();
        choice.Setup(onTapModel: null, onTapNestaval: Offer(isPot: true), onTapFashion: Offer(isPot: false));

        // A null action tells the choice that the theme has no gacha of that kind.
        Action? Offer(bool isPot) => GachasFor(isPot).Any() ? () => GotoTryOn(isPot) : null;
    }

    IEnumerable<DetailInfo> GachasFor(bool isPot) =>
        detail.DetailInfoList.Where(gacha => (isPot ? RoomTypes : FashionTypes).Contains(gacha.Type));

    /// <summary>
    /// Presents are picked by their own category, but prizes by the type of their gacha. A Mix
    /// gacha therefore sends its whole lineup both ways.
    /// </summary>
    void GotoTryOn(bool isPot)
    {
        var category = isPot ? ItemCategory.Pot : ItemCategory.Fashion;
        var presents =
            PresentsToTry().Select(present => present.ItemId).Where(id => Master.Item.GetOrDefault(id)?.Category == category).ToList();
        var prizes = GachasFor(isPot).SelectMany(gacha => gacha.ItemList).SelectMany(prize => prize.ItemList, (_, item) => item.ItemId);
        Handlers.GotoTryOn(isPot, new()
        {
            OnBackScene = SceneType.Shop,
            OnBackScheme = string.Join(',', WayBack()),
            TryOnItemIds = [.. prizes, .. presents],
            TryOnThemeIds = [.. GachasFor(isPot).Select(_ => $"{themeId}")],
            TryOnPresentIds = presents,
        });
    }

    /// <summary>
    /// The parts are joined with commas, so theme 12 with gacha 34 in a trial becomes
    /// "theme_id=12,gacha_id=34,is_trial". Parts that don't apply are left out.
    /// </summary>
    IEnumerable<string> WayBack()
    {
        if (TemporaryData.Get(TemporaryKey.ReproductGachaEvent, false)) yield return "reproduct_gacha_event_open";
        yield return $"theme_id={themeId},gacha_id={currentInfo.GachaId}";
        if (undoStoreId != "") yield return undoStoreId;
        if (lootBoxStatus == LootBoxStatusType.Closed) yield return "InvalidTerm";
        if (lootBoxStatus == LootBoxStatusType.Trial) yield return "is_trial";
    }

    /// <summary>Of a theme on sale the present that runs; of any other all.</summary>
    IEnumerable<PresentInfo> PresentsToTry()
    {
        var now = TimeUtility.GetCurrentUnixTimestampMillis();
        // Comes before the check for tutorial and trial, so those two hold presents back only
        // while the theme is on sale.
        if (!TimeExtention.IsBetween(now, detail.StartDate, detail.EndDate)) return detail.PresentInfoList;
        if (isTutorial || lootBoxStatus == LootBoxStatusType.Trial) return [];
        return detail.PresentInfoList.Where(present => TimeExtention.IsBetween(now, present.StartAt, present.EndAt)).Take(1);
    }
}
