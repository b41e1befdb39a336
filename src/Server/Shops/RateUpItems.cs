namespace Varnel.Ostrel.Server.Shops;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Server.World;

/// <summary>
/// A rate-up item works from the moment it is given. Between the runs of its gacha it waits for the next one, or its time would run out
/// unused: it may have come in a pack that was paid for.
/// </summary>
sealed class RateUpItems : IGoodsKind
{
    public void Gained(Call call, ClientItemMst item, int count)
    {
        if (item.Type != ItemType.FunctionRatioChangeItem) return;

        var coming = call.Calendar.Coming<GachaTheme>().Where(run => run.Entry.RateUpItemId == item.Id).Select(run => run.Period.Start);
        var isRunning = call.Calendar.Running<GachaTheme>().Any(run => run.Entry.RateUpItemId == item.Id);
        var rateUp = call.Edit<RateUp>(call.Me, item.Id);
        rateUp.Start = isRunning ? call.Now : coming.DefaultIfEmpty(call.Now).Min();
        rateUp.End = Math.Max(rateUp.Start, rateUp.End) + count * call.Rules.Of<GachaRules>().RateUpHours * Time.Hour;
    }
}
