/*
 * Builds list entries for gacha themes and searches lists of ended things. Info condenses a
 * theme's detail, as worked out for the acting player, into one row, so discounts, locks and
 * rate-ups agree with the detail page. Search works on any row type, because the caller passes a
 * function that tells a row's name and start.
 */
namespace Varnel.Ostrel.Server.Shops;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.Gacha;
using Varnel.Ostrel.Server.World;

/// <summary>What the shop's lists say of themes and stores.</summary>
public static class ThemeLists
{
    /// <summary>The entry of a gacha theme, as the acting player sees it.</summary>
    public static ThemeInfo Info(Call call, GachaTheme theme, Period period)
    {
        var detail = GachaThemes.Detail(call, theme, period);
        var gachas = detail.DetailInfoList;
        // Rate and label are taken from the same gacha, the one with the highest discount, or the
        // first of those that tie. The theme needs at least one gacha: MaxBy gives null for an
        // empty list, and gachas[0] below would fail as well.
        var cheapest = gachas.MaxBy(gacha => gacha.DiscountRate)!;
        return new ThemeInfo
        {
            ThemeId = theme.Id,
            Name = detail.Name,
            Thumbnail = theme.Thumbnail,
            StartDate = period.Start,
            EndDate = period.End,
            IsLastDay = period.IsLastDay(call.Now),
            CurrencyType = detail.CurrencyType,
            ExclusiveTicketId = detail.ExclusiveTicketId,
            FirstDiscountRate = cheapest.DiscountRate,
            DiscountLabel = cheapest.DiscountLabel,
            IsRatioChange = detail.IsRatioChange,
            AllRatioChangeTerm = gachas[0].AllRatioChangeTerm,
            IndividualRatioChangeTerm = gachas[0].IndividualRatioChangeTerm,
            ZoMarkDisplayTerm = GachaThemes.FirstDays(period, theme.FestivalDays),
            InvitationId = detail.LockedPageInfo?.InvitationId ?? "",
            IsLocked = detail.IsLocked,
            PresentInfo = detail.PresentInfoList.FirstOrDefault(present => call.Now < present.EndAt),
            TypeInfo = { gachas.Select(TypeOf) },
        };
    }

    /// <summary>The page of what has ended that a query asks for.</summary>
    public static (List<T> Rows, int NextOffset) Search<T>(
        Call call, StoreQueryRequest query, IEnumerable<T> ended, Func<T, (string Name, long Start)> describe)
    {
        // Negating the start turns the ascending sort around: starts 10 and 20 become -10 and -20,
        // so 20 comes first. Any order but ReleaseDateAsc means newest first.
        var sign = query.Order == StoreSortOrderType.ReleaseDateAsc ? 1 : -1;
        // A row must pass both the name and the year filter; an empty list of years lets every
        // year through.
        var found = from row in ended
                    let about = describe(row)
                    where SearchText.Holds(about.Name, query.ShopName)
                    where query.ReleaseYears.Count == 0 || query.ReleaseYears.Contains(Time.DayOf(about.Start).Year)
                    orderby sign * about.Start
                    select row;
        return call.Page([.. found], query.ListParam);
    }

    static GachaTypeInfo TypeOf(DetailInfo gacha) => new()
    {
        Type = gacha.Type,
        IsRatioChange = gacha.IsRatioChange,
        IsKaburinashi = gacha.KaburinashiStatus == KaburinashiStatus.Available,
    };
}
