namespace Varnel.Ostrel.Server.Shops;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.Gacha;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.World;

/// <summary>Gacha themes as the acting player sees them: prices, locks, rate-ups and presents.</summary>
public static class GachaThemes
{
    const int FirstShopId = 100;

    public static bool IsTutorial(GachaTheme theme) => theme.Id < FirstShopId;

    /// <summary>A theme with its present or last run. One that has never begun is refused.</summary>
    public static (GachaTheme Theme, Period Period) Find(Call call, int themeId) =>
        call.Content.Find<GachaTheme>($"{themeId}") is { } theme && call.Calendar.Latest(theme) is { } period
            ? (theme, period)
            : throw new Refusal("ガチャが見つかりませんでした。");

    public static ThemeDetailReply Detail(Call call, GachaTheme theme, Period period)
    {
        var detail = theme.Detail.Clone();
        var progress = call.Get<GachaProgress>(call.Me, GachaProgress.Key(theme.Id, period));
        detail.CoordeInfo.CoordinateList.AddRange(theme.Looks.Select(call.Content.Look));
        detail.StartDate = period.Start;
        detail.EndDate = period.End;
        detail.IsLocked = detail.LockedPageInfo is { } page && call.StockOf(page.InvitationId) == 0;
        foreach (var gacha in detail.DetailInfoList)
        {
            gacha.TurnCount = progress.Turns.GetValueOrDefault(gacha.GachaId);
            if (theme.FirstDiscountRate > 0) DiscountFirstTurns(gacha, theme.FirstDiscountRate, progress);
            if (call.Now < period.End) AddRateUps(call, theme, period, gacha);
            if (gacha.KaburinashiStatus == KaburinashiStatus.Available) LimitToNew(call, gacha);
        }
        detail.IsRatioChange = detail.DetailInfoList.Any(gacha => gacha.IsRatioChange);
        foreach (var (index, present) in detail.PresentInfoList.Index())
        {
            present.PresentId = index + 1;
            present.ThemeId = theme.Id;
            present.StartAt = period.Start;
            present.EndAt = PresentEnd(theme, period);
            present.PresentCount = PresentsEarned(present, progress.PresentTurns);
            present.RemainCount = present.NeedTurnCount - progress.PresentTurns % present.NeedTurnCount;
        }
        return detail;
    }

    /// <summary>Whoever pays for seven draws of new items gets seven, and when nothing new is left the promise ends.</summary>
    static void LimitToNew(Call call, DetailInfo gacha)
    {
        var left = gacha.ItemList.Count(reward => !Owns(call, reward));
        if (left == 0)
        {
            gacha.KaburinashiStatus = KaburinashiStatus.NotAvailable;
            gacha.Caution = "全部そろったので、同じアイテムが出ます。";
        }
        else if (left < OddsTable.MultiDraws) gacha.TurnTypes.Remove(TurnType.Multi);
    }

    internal static int PresentsEarned(PresentInfo present, int turns) =>
        Math.Min(turns / present.NeedTurnCount, present.PresentCountMax > 0 ? present.PresentCountMax : int.MaxValue);

    internal static bool Owns(Call call, GachaReward reward) => reward.ItemList.All(item => call.StockOf(item.ItemId) > 0);

    /// <summary>The rate-up that everybody has in a run, and the one from the player's item. Either may be over.</summary>
    internal static (Term? All, Term? Own) RateUps(Call call, GachaTheme theme, Period period)
    {
        var all = FirstDays(period, theme.RateUpDays);
        var own = theme.RateUpItemId != "" ? call.Find<RateUp>(call.Me, theme.RateUpItemId) : null;
        return (all, own is null ? null : new Term { StartTime = own.Start, EndTime = Math.Min(own.End, period.End) });
    }

    /// <summary>Null for no days.</summary>
    internal static Term? FirstDays(Period period, int days) =>
        days > 0 ? new Term { StartTime = period.Start, EndTime = AfterDays(period, days) } : null;

    internal static bool Holds(Call call, Term? term) => term is not null && term.StartTime <= call.Now && call.Now < term.EndTime;

    /// <summary>Lists show its date alone, which has to be the last day.</summary>
    internal static long PresentEnd(GachaTheme theme, Period period) =>
        theme.PresentDays > 0 ? AfterDays(period, theme.PresentDays) - 1 : period.End;

    static long AfterDays(Period period, int days) => Math.Min(period.End, period.Start + days * Time.Day);

    /// <summary>
    /// One of the first seven at once is cheaper too, also after a single draw. The rate stands for both turns, so that seven end it.
    /// </summary>
    static void DiscountFirstTurns(DetailInfo gacha, int rate, GachaProgress progress)
    {
        var price = gacha.OriginPrice * (100 - rate) / 100;
        if (progress.PaidSeven.Contains(gacha.GachaId)) return;

        gacha.PriceMulti -= gacha.Price - price;
        if (progress.Paid.Contains(gacha.GachaId)) return;

        gacha.Price = price;
        gacha.DiscountRate = rate;
        gacha.DiscountLabel = "初回限定";
    }

    static void AddRateUps(Call call, GachaTheme theme, Period period, DetailInfo gacha)
    {
        (gacha.AllRatioChangeTerm, gacha.IndividualRatioChangeTerm) = RateUps(call, theme, period);
        gacha.IsRatioChange = Holds(call, gacha.AllRatioChangeTerm) || Holds(call, gacha.IndividualRatioChangeTerm);
    }
}
