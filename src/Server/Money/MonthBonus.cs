namespace Varnel.Ostrel.Server.Money;

using System.Globalization;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.MonthTotalBonus;
using Varnel.Ostrel.Server.World;

/// <summary>The steps that a player's purchases of one month open, and their effects.</summary>
public sealed class MonthBonus : IReplyFiller<AddExpInfo>
{
    public static ProgressInfo Steps(Call call) => call.Content.Get<ProgressInfo>("month-bonus");

    public static long Start(Call call, int monthsAhead = 0) =>
        Time.StartOf(Time.MonthOf(call.Today).AddMonths(monthsAhead));

    /// <summary>The yen that the acting player has paid in a month.</summary>
    public static int Total(Call call, int monthsAhead = 0) =>
        Charge.Credited(call, Start(call, monthsAhead), Start(call, monthsAhead + 1)).Sum(charge => charge.Price);

    /// <summary>An effect's value in the highest open step that has it: a factor, a number or a percentage; else 0.</summary>
    public static decimal Of(Call call, MonthBonusType type, int monthsAhead = 0) => Total(call, monthsAhead) is > 0 and var total
        ? Steps(call).BonusInfoList.Where(step => step.MinAmount <= total).SelectMany(step => step.MonthBonusItemList)
            .Where(effect => effect.Type == type).Select(effect => decimal.Parse(effect.Value, CultureInfo.InvariantCulture))
            .LastOrDefault()
        : 0;

    /// <summary>The box of the highest step that a purchase would open; empty if it opens none.</summary>
    public static string ReachIcon(Call call, int price)
    {
        var total = Total(call);
        return Opened(call, total, total + price).LastOrDefault()?.CloseIconUrl ?? "";
    }

    public static List<Reward> GiveOpened(Call call, ChangedProgressInfo changed) => call.Give(
        call.Me,
        Opened(call, changed.BeforeMonthTotaAmount, changed.AfterMonthTotalAmount).SelectMany(step => step.MonthBonusDistItemList)
            .Select(item => new Reward { ItemId = item.ItemId, Qty = item.Cnt }),
        new Source("今月のボーナス"));

    public void Fill(Call call, long player, AddExpInfo reply)
    {
        reply.MonthTotalBonusExp = (int)Math.Ceiling(reply.BaseExp * Math.Max(0, Of(call, MonthBonusType.Exp) - 1));
        reply.TotalExp += reply.MonthTotalBonusExp;
    }

    static IEnumerable<BonusInfo> Opened(Call call, int before, int after) =>
        Steps(call).BonusInfoList.Where(step => before < step.MinAmount && step.MinAmount <= after);
}
