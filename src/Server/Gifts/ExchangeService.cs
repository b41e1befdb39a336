/*
 * Takes the steps of an exchange of gifts and shows it to either party. Propose answers with the
 * id that the later steps need, and Exchanges carries out each step. One record serves both
 * players, so the reading methods turn it to the caller's side: SideOf and PeerOf choose the
 * goods, and StatusFor chooses the status. Blocks are considered in List and Detail when they pick
 * what to show.
 */
namespace Varnel.Ostrel.Server.Gifts;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.World;

/// <summary>Shows exchanges from the caller's side, and takes their steps.</summary>
public sealed class ExchangeService(World world) : Exchange.ExchangeBase
{
    /// <summary>
    /// The code in the request is resolved to a player first, so the exchange itself deals only in
    /// player numbers.
    /// </summary>
    public override Task<ExchangeActionResponse> Propose(ExchangeProposeRequest request, ServerCallContext context) =>
        world.Run(context, call => new ExchangeActionResponse
        {
            ExchangeId = Exchanges.Propose(call, Players.Find(call, request.Mycode), request.OfferItems).Id,
        });

    public override Task<Empty> Accept(ExchangeAcceptRequest request, ServerCallContext context) =>
        world.Do(context, call => Exchanges.Accept(call, request.ExchangeId, request.OfferItems));

    public override Task<Empty> Reject(ExchangeActionRequest request, ServerCallContext context) =>
        world.Do(context, call => Exchanges.Reject(call, request.ExchangeId));

    public override Task<Empty> Cancel(ExchangeActionRequest request, ServerCallContext context) =>
        world.Do(context, call => Exchanges.Cancel(call, request.ExchangeId));

    public override Task<Empty> Execute(ExchangeActionRequest request, ServerCallContext context) =>
        world.Do(context, call => Exchanges.Execute(call, request.ExchangeId));

    /// <summary>Open ones come first.</summary>
    public override Task<ExchangeList> List(Empty request, ServerCallContext context) => world.Run(context, call =>
    {
        // False sorts before true, which puts open exchanges first. OrderBy is stable, so within
        // each group the order from Exchanges.Of is kept.
        var shown = Exchanges.Of(call).Where(one => !Blocks.Between(call, one.PeerOf(call.Me).Player)).OrderBy(one => !one.IsOpen());
        return new ExchangeList { List = { shown.Select(one => Summarize(call, one)) } };
    });

    public override Task<ExchangeDetail> Detail(ExchangeActionRequest request, ServerCallContext context) => world.Run(context, call =>
    {
        var exchange = Exchanges.Find(call, request.ExchangeId);
        // Tested before anything is described, so a caller whom the other party has blocked learns
        // only that the exchange is over. This asks about one direction of blocking, where List
        // uses Blocks.Between.
        if (Blocks.IsBlockedBy(call, exchange.PeerOf(call.Me).Player)) throw new Refusal("この贈り合いは終了しました。");

        // SideOf and PeerOf take anyone who isn't the proposer for the partner, so they are
        // meaningful only for a player who takes part in the exchange.
        return new ExchangeDetail
        {
            Summary = Summarize(call, exchange),
            MyItemList = { Rows(exchange.SideOf(call.Me)) },
            PeerItemList = { Rows(exchange.PeerOf(call.Me)) },
            CancelCount = call.Get<Withdrawals>(call.Me).On(call.Today),
            CancelLimit = call.Rules.Of<GiftRules>().CancelsADay,
        };
    });

    /// <summary>
    /// When no exchange is open between the two, the id is empty and the call still succeeds.
    /// </summary>
    public override Task<ExchangeActionResponse> LatestPropose(MycodeRequest request, ServerCallContext context) =>
        world.Run(context, call => new ExchangeActionResponse
        {
            ExchangeId = Exchanges.OpenWith(call, Players.Find(call, request.Mycode)).FirstOrDefault()?.Id ?? "",
        });

    /// <summary>
    /// Each entry of the goods becomes a row of its own, in the same order; equal items aren't
    /// added up.
    /// </summary>
    static IEnumerable<ItemIdAndQuantity> Rows(ExchangeRecord.Side side) =>
        side.Goods.Select(goods => new ItemIdAndQuantity { ItemId = goods.ItemId, Quantity = goods.Qty });

    /// <summary>
    /// The status is stored as the proposer sees it and mirrored for the partner: a stored Proposed
    /// is shown to the partner as Received. Both List and Detail go through here, so they agree on
    /// it.
    /// </summary>
    static ExchangeSummary Summarize(Call call, ExchangeRecord exchange)
    {
        // The peer may have fewer than two AvorinInfos. ElementAtOrDefault then gives the default,
        // where an index would throw.
        var peer = call.DescribeBriefly(exchange.PeerOf(call.Me).Player);
        return new ExchangeSummary
        {
            ExchangeId = exchange.Id,
            Status = exchange.StatusFor(call.Me),
            LimitTime = exchange.Until,
            PeerUserInfo = new PeerUserInfo
            {
                Mycode = peer.Mycode,
                Nickname = peer.Nickname,
                Avorin1 = peer.AvorinInfos.ElementAtOrDefault(0),
                Avorin2 = peer.AvorinInfos.ElementAtOrDefault(1),
                BadgeItemId = peer.FruitBadgeId,
            },
        };
    }
}
