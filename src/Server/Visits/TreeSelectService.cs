/*
 * Lets a player swap a ticket for a tree. Both calls build on the same two helpers: Offer decides
 * which trees may be chosen, and NextTicket finds the ticket to show or spend, refusing a player
 * who has none.
 */
namespace Varnel.Ostrel.Server.Visits;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>Exchanges a tree ticket for any tree that has been released.</summary>
public sealed class TreeSelectService(World world) : TreeSelect.TreeSelectBase
{
    static readonly Source Nursery = new("木のチケット");

    public override Task<TreeSelectReply> GetTreeList(Empty request, ServerCallContext context) =>
        world.Run(context, call => new TreeSelectReply { ItemIdList = { Offer(call) }, ExpireTime = NextTicket(call).Ends[0] });

    public override Task<Empty> SelectTree(ItemId request, ServerCallContext context) => world.Do(context, call =>
    {
        // The client sends the id, so it is checked against the offer before the ticket is spent.
        if (!Offer(call).Contains(request.Id)) throw new Refusal("この木は選べません。");

        call.Take(call.Me, NextTicket(call).Id, 1, Nursery);
        call.Give(call.Me, [new Reward { ItemId = request.Id, Qty = 1 }], Nursery);
    });

    /// <summary>
    /// Several entries of the content may share a tree id; Distinct lists it once.
    /// </summary>
    static IEnumerable<string> Offer(Call call) =>
        call.Content.Trees.OrderBy(tree => tree.Number).Select(tree => tree.TreeId).Distinct()
            .Where(id => call.Item(id).StartAt <= call.Now);

    /// <summary>
    /// Tickets without an end are left out, so NextTicket can read the first end of each.
    /// </summary>
    static IEnumerable<OwnedItem> Tickets(Call call) =>
        call.All<OwnedItem>(call.Me).Where(item => item.Ends.Count > 0 && call.Item(item.Id).Type == ItemType.PeloraTreeTicket);

    /// <summary>The one that ends first.</summary>
    static OwnedItem NextTicket(Call call) => Tickets(call).MinBy(ticket => ticket.Ends[0]) ?? throw new Refusal("木のチケットを持っていません。");
}
