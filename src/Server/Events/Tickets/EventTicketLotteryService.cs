/*
 * Hands requests to the ticket event that is running for the caller. The methods find it through
 * TicketEvent.Find with the type they need, which refuses when nothing runs or the running event
 * is of another type. The rules and the stored progress are in Lottery, Camp and their base class.
 */
namespace Varnel.Ostrel.Server.Events;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.EventTicketLottery;
using Varnel.Ostrel.Server.World;

/// <summary>The lottery and the camp. Each refuses in the other's week.</summary>
public sealed class EventTicketLotteryService(World world) : EventTicketLottery.EventTicketLotteryBase
{
    public override Task<GetLotteryReply> GetLottery(Empty request, ServerCallContext context) =>
        world.Run(context, call => TicketEvent.Find<Lottery>(call).Describe());

    public override Task<GetCampEventInfoReply> GetCampEventInfo(Empty request, ServerCallContext context) =>
        world.Run(context, call => TicketEvent.Find<Camp>(call).Describe());

    /// <summary>
    /// Asking for the base type accepts either event; Turn itself then compares the request's event
    /// id with the running one.
    /// </summary>
    public override Task<TurnReply> Turn(TurnRequest request, ServerCallContext context) =>
        world.Run(context, call => TicketEvent.Find<TicketEvent>(call).Turn(request));

    public override Task<ExchangeFruitReply> ExchangeFruit(ExchangeFruitRequest request, ServerCallContext context) =>
        world.Run(context, call => TicketEvent.Find<Camp>(call).ExchangeFruit(request.ItemList));

    public override Task<ExchangeCatalogReply> ExchangeCatalog(ExchangeCatalogRequest request, ServerCallContext context) =>
        world.Run(context, call => TicketEvent.Find<Camp>(call).ExchangeCatalog(request.CatalogId));
}
