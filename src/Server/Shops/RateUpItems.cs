namespace Varnel.Ostrel.Server.Shops;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Server.World;

/// <summary>
/// A rate-up item works from the moment it is given. Between the runs of its gacha it waits for the next one, or its time would run out
/// unused: it may have come in a pack that was paid for.
/// </summary>
sealed class RateUpItems : IGoodsKind, IReplyFiller<ItemDetail>
{
    public void Gained(Call call, ClientItemMst item, int count)
    {
        if (item.Type != ItemType.FunctionRatioChangeItem) return;

        var rateUp = call.Edit<RateUp>(call.Me, item.Id);
        rateUp.Start = StartOf(call, item.Id);
        rateUp.End = Math.Max(rateUp.Start, rateUp.End) + count * call.Rules.Of<GachaRules>().RateUpHours * Time.Hour;
    }

    /// <summary>The item's detail tells where and when it works, since whoever buys it starts its time.</summary>
    public void Fill(Call call, long player, ItemDetail reply)
    {
        if (call.Content.All<GachaTheme>().FirstOrDefault(theme => theme.RateUpItemId == reply.Id) is not { } theme) return;

        var start = StartOf(call, reply.Id) > call.Now ? "つぎの開催がはじまってから" : "受け取ってから";
        reply.GetFlowMessage =
            $"ガチャ「{theme.Detail.Name}」で\nスーパーレアが出やすくなります\n{start}{call.Rules.Of<GachaRules>().RateUpHours}時間有効です";
    }

    static long StartOf(Call call, string itemId) =>
        call.Calendar.Running<GachaTheme>().Any(run => run.Entry.RateUpItemId == itemId)
            ? call.Now
            : call.Calendar.Coming<GachaTheme>().Where(run => run.Entry.RateUpItemId == itemId)
                .Select(run => run.Period.Start).DefaultIfEmpty(call.Now).Min();
}
