/*
 * Answers questions about a theme from the server's reply itself: whether it is on sale by the
 * current clock, its currency, and the gacha with a given id. RemovePairGachas alters that same
 * reply, so later lookups through it no longer find the pairs.
 */
namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Gacha;

public static class ThemeDetailExtension
{
    /// <summary>Both ends of the theme's term count.</summary>
    public static bool IsOnSale(this ThemeDetailReply detail) =>
        TimeExtention.IsBetween(TimeUtility.GetCurrentUnixTimestampMillis(), detail.StartDate, detail.EndDate + 1);

    /// <summary>None for a name that isn't known.</summary>
    public static CurrencyType Currency(this ThemeDetailReply detail) =>
        Enum.GetValues<CurrencyType>().FirstOrDefault(type => detail.CurrencyType.Equals($"{type}", StringComparison.OrdinalIgnoreCase));

    /// <summary>
    /// Null if the theme has no gacha with this id.
    /// </summary>
    public static DetailInfo? FindGacha(this ThemeDetailReply detail, int gachaId) =>
        detail.DetailInfoList.FirstOrDefault(gacha => gacha.GachaId == gachaId);

    /// <summary>Pairs can't be drawn on trial.</summary>
    public static void RemovePairGachas(this ThemeDetailReply detail)
    {
        // ToList takes the matches first, since removing from the list while the lazy Where still
        // walks it would upset the walk.
        foreach (var pair in detail.DetailInfoList.Where(gacha => gacha.Type == GachaType.FashionPair).ToList())
            detail.DetailInfoList.Remove(pair);
    }
}
