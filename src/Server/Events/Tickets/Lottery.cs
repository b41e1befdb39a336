/*
 * Adds the lottery's own price and page to TicketEvent, which does the turning and keeps the
 * progress.
 */
namespace Varnel.Ostrel.Server.Events;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.EventTicketLottery;
using Varnel.Ostrel.Server.World;

/// <summary>A week of the lottery. Each day's first turn is cheaper.</summary>
public sealed class Lottery(Call call, LotteryEvent lottery, Period period) : TicketEvent(call, Kind, lottery.Draw, period)
{
    const string Kind = "lottery";

    public override BivarsTourObtainExpRouteType Route => BivarsTourObtainExpRouteType.ObtainTypeEventTicket;

    protected override StoreType StoreType => StoreType.EventTicketLottery;
    protected override NoticeKey Badge => NoticeKey.EventTicketLottery;
    /// <summary>
    /// Turn sets TurnedOn only after it has spent this price, so a day's first turn costs
    /// FirstPrice and later ones Draw.Price.
    /// </summary>
    protected override int Price => Progress.TurnedOn == Call.Today ? Draw.Price : lottery.FirstPrice;

    public static Lottery? Running(Call call, Calendar calendar) =>
        OnTurn<LotteryEvent>(call, calendar, Kind) is var (entry, run) ? new(call, entry, run) : null;

    /// <summary>
    /// Turn refuses a request whose TicketCount differs from the price shown here at that time.
    /// </summary>
    public GetLotteryReply Describe() => new(lottery.Page) { EventLotteryTicketInfo = Tickets(), UseTicketCnt = Price };
}
