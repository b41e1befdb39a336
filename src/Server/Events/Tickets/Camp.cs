/*
 * Runs a week of the camp for the acting player on top of TicketEvent, which supplies the turns,
 * the spending and the stored progress. Fruit is exchanged for draw tickets up to a daily cap.
 * Turning uses these up, and the growing total pays challenge rewards through Reached. Catalog
 * tickets, a second kind, buy entries that have a limit each. The counters live in the
 * TicketProgress under this event's Id, which contains the round, so another round has a record of
 * its own.
 */
namespace Varnel.Ostrel.Server.Events;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.EventTicketLottery;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.World;

/// <summary>A week of the camp: fruit makes tickets, used tickets climb the challenge, and a second ticket buys from the catalog.</summary>
public sealed class Camp(Call call, CampEvent camp, Period period) : TicketEvent(call, Kind, camp.Draw, period)
{
    const string Kind = "camp";

    public override BivarsTourObtainExpRouteType Route => BivarsTourObtainExpRouteType.ObtainTypeCampEvent;

    protected override StoreType StoreType => StoreType.CampEvent;
    protected override NoticeKey Badge => NoticeKey.CampEvent;
    /// <summary>
    /// Brings looks items up here, so what the challenge and the catalog give must be listed beside
    /// the draw's prizes.
    /// </summary>
    protected override IEnumerable<string> Rewards =>
    [
        .. base.Rewards, .. camp.Page.ChallengeRewardList.Select(step => step.Reward.ItemId),
        .. camp.Page.CatalogItemList.Select(entry => entry.Item.ItemId),
    ];

    /// <summary>
    /// The stored count belongs to the day in ExchangedOn. On another day it reads as 0, so nothing
    /// has to reset it at midnight.
    /// </summary>
    int ExchangedToday => Progress.ExchangedOn == Call.Today ? Progress.Exchanged : 0;
    int ExchangesLeft => camp.Page.MaxExchangeCnt - ExchangedToday;

    public static Camp? Running(Call call, Calendar calendar) =>
        OnTurn<CampEvent>(call, calendar, Kind) is var (entry, run) ? new(call, entry, run) : null;

    public override TicketInfo Tickets() => new(base.Tickets()) { CatalogTicket = Items.Held(Call, camp.CatalogTicketItemId) };

    public GetCampEventInfoReply Describe()
    {
        var reply = new GetCampEventInfoReply(camp.Page)
        {
            CoordinateList = { camp.Looks.Select(Call.Content.Look) },
            TotalUsedTicketCnt = Progress.UsedTickets,
            RemainExchangeCnt = ExchangesLeft,
            EventTicketInfo = Tickets(),
        };
        // The reply is a deep copy of the page, so the player's counts don't get into the content.
        foreach (var entry in reply.CatalogItemList) entry.BuyCount = Progress.Bought.GetValueOrDefault(entry.Id);
        return reply;
    }

    public ExchangeFruitReply ExchangeFruit(IReadOnlyList<ItemIdAndQuantity> fruit)
    {
        if (!fruit.All(kind => HasBadgeOf(kind.ItemId))) throw new Refusal("バッジ作成済みの木の実を選んでください。");

        var each = camp.Page.ExchangeNeedFruitCnt;
        // Only the total must divide evenly, so kinds may be mixed: at 10 fruit a ticket, 4 of one
        // and 6 of another make 1 ticket, while 15 are refused. The sum is a long so that large
        // quantities don't overflow it.
        var (tickets, rest) = Math.DivRem(fruit.Sum(kind => (long)kind.Quantity), each);
        if (tickets < 1 || rest != 0) throw new Refusal($"木の実は{each}個ずつ交換できます。");
        if (tickets > ExchangesLeft) throw new Refusal("本日の交換上限をこえています。");

        Call.Take(Call.Me, fruit.Select(kind => new Reward { ItemId = kind.ItemId, Qty = kind.Quantity }), Source);
        // This must come before ExchangedOn is set, or an earlier day's count would be taken for
        // today's.
        Edit().Exchanged = ExchangedToday + (int)tickets;
        Edit().ExchangedOn = Call.Today;
        return new() { Reward = Give(new Reward { ItemId = Draw.TicketItemId, Qty = (int)tickets }), RemainExchangeCnt = ExchangesLeft };
    }

    public ExchangeCatalogReply ExchangeCatalog(string catalogId)
    {
        var entry = camp.Page.CatalogItemList.FirstOrDefault(entry => entry.Id == catalogId) ?? throw new Refusal("この品物は交換できません。");
        var bought = Progress.Bought.GetValueOrDefault(catalogId);
        if (bought >= entry.BuyLimit) throw new Refusal("交換できる回数の上限に達しました。");

        // Refuses when tickets are short, before the purchase is counted or anything is given.
        Spend(camp.CatalogTicketItemId, entry.NeedTicketCnt);
        Edit().Bought[catalogId] = bought + 1;
        return new() { Reward = Give(new Reward { ItemId = entry.Item.ItemId, Qty = entry.Item.Quantity }) };
    }

    /// <summary>
    /// A step is paid when the total reaches or passes it. Going from 8 to 12 pays the steps at 10
    /// and 12, but not one at 8, which was paid on the way to 8.
    /// </summary>
    protected override IEnumerable<Reward> Reached(int before, int after) =>
        camp.Page.ChallengeRewardList.Where(step => before < step.NeedConsumeCnt && step.NeedConsumeCnt <= after)
            .Select(step => step.Reward);

    /// <summary>Until its badge is made, a fruit is kept for that.</summary>
    bool HasBadgeOf(string fruitId) => Call.Content.Trees.Any(tree => tree.FruitId == fruitId && Call.StockOf(tree.BadgeId) > 0);
}
