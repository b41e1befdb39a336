/*
 * Fills the lottery's page from its draw, checks the first price and publishes the prizes.
 * Complete throws on a faulty draw or a missing page, so the other two methods can read the draw
 * without checks.
 */
using Varnel.Ostrel.Proto.Content;

namespace ContentBuilder.Master.Kinds;

/// <summary>The lottery that is turned with event tickets.</summary>
sealed class LotteryKind() : ContentKind<LotteryEvent>("lotteries/*/lottery.json")
{
    protected override void Complete(MessageFile<LotteryEvent> file, Sources sources)
    {
        var lottery = file.Message;
        if (EventGoods.FaultOf(lottery.Draw) is { } fault) throw file.Fault("draw", fault);
        if (lottery.Page is null) throw file.Fault("page", "the lottery needs its pictures");

        // The layers keep the order of the tiers. They are appended, so this must run once per
        // message.
        lottery.Page.ItemLayers.AddRange(lottery.Draw.Tiers.Select(tier => tier.Prizes));
        lottery.Page.OriginTicketCnt = lottery.Draw.Price;
    }

    protected override IEnumerable<ContentException> Faults(MessageFile<LotteryEvent> file, Sources sources)
    {
        // Both ends are allowed: with a price of 5, a first price of 1 or 5 passes and 6 fails.
        if (file.Message.FirstPrice < 1 || file.Message.FirstPrice > file.Message.Draw.Price)
            yield return file.Fault("first_price", "it lies between 1 and the usual price");
    }

    protected override void Publish(IReadOnlyList<LotteryEvent> entries, Sources sources) =>
        sources.AddToRoute("lottery", "ぐるぐるチャンス", entries.SelectMany(entry => entry.Draw.PrizeIds()).Where(EventGoods.IsCollected));
}
