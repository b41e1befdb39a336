namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;

/// <summary>Leads from a shop's goods to the dress-up scene or the room's editor.</summary>
static class TryOnChoice
{
    public static bool Suits(ItemCategory category) => category is ItemCategory.Fashion or ItemCategory.Pot or ItemCategory.PelorinPerfume;

    /// <summary>Offers the places that suit one of the categories.</summary>
    /// <param name="request">What is tried on in the room, for true, or on the avatars.</param>
    public static void Offer(
        this LootboxTryOnSelectLayer choice, IAppHandlers handlers, IReadOnlyList<ItemCategory> categories, Func<bool, TryOnData> request)
    {
        var hasFashion = categories.Any(category => category != ItemCategory.Pot && Suits(category));
        choice.Setup(
            onTapModel: null,
            onTapNestaval: categories.Contains(ItemCategory.Pot) ? () => handlers.GotoTryOn(isPot: true, request(true)) : null,
            onTapFashion: hasFashion ? () => handlers.GotoTryOn(isPot: false, request(false)) : null);
    }

    public static void GotoTryOn(this IAppHandlers handlers, bool isPot, TryOnData request)
    {
        handlers.TemporaryData.Add(TemporaryKey.TryOnData, request);
        handlers.SceneHandler.LoadScene(isPot ? SceneType.PotLayout : SceneType.Dressup);
    }
}
