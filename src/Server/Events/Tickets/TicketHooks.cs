/*
 * Ties the ticket events into replies and goods that are handled elsewhere. The Fill methods add
 * the running event and its tickets to the shop and gacha replies, and explain a ticket in its
 * item details. Gained notes when new tickets end and schedules a TicketsEnd for that moment.
 */
namespace Varnel.Ostrel.Server.Events;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.Gacha;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Proto.Store;
using Varnel.Ostrel.Server.Shops;
using Varnel.Ostrel.Server.World;

/// <summary>Lists the running event and its tickets, and lets tickets end with the week in which they were gained.</summary>
sealed class TicketHooks : IReplyFiller<StoreListReply>, IReplyFiller<GachaTicketReply>, IReplyFiller<ItemDetail>, IGoodsKind
{
    public void Fill(Call call, long player, StoreListReply reply)
    {
        if (TicketEvent.Current(call) is not { } running) return;

        reply.ShopInfoList.Add(running.Entrance());
        reply.EventLotteryTicketInfo = running.Tickets();
    }

    /// <summary>
    /// Null leaves the field unset while no event runs.
    /// </summary>
    public void Fill(Call call, long player, GachaTicketReply reply) => reply.EventLotteryTicketInfo = TicketEvent.Current(call)?.Tickets();

    /// <summary>What the tickets are good for, and where they come from.</summary>
    public void Fill(Call call, long player, ItemDetail reply)
    {
        // Searches the whole content, not just the running event, so tickets are explained between
        // the runs, too.
        var camps = call.Content.All<CampEvent>();
        var draws = call.Content.All<LotteryEvent>().Select(lottery => lottery.Draw).Concat(camps.Select(camp => camp.Draw));
        if (draws.FirstOrDefault(draw => draw.TicketItemId == reply.Id) is { } draw)
            reply.GetFlowMessage = $"「{draw.Name}」で使います\n開催中の水やりや収穫で手に入ります";
        else if (camps.FirstOrDefault(camp => camp.CatalogTicketItemId == reply.Id) is { } camp)
            reply.GetFlowMessage = $"「{camp.Draw.Name}」のカタログで\nアイテムと交換できます";
    }

    public void Gained(Call call, ClientItemMst item, int count)
    {
        if (item.Type != ItemType.EventLotteryTicket || TicketEvent.Current(call) is not { } running) return;

        var ends = call.Edit<OwnedItem>(call.Me, item.Id).Ends;
        // One TicketsEnd serves a whole run, so only its first tickets schedule it. The check must
        // therefore come before the end is added.
        if (!ends.Contains(running.Period.End)) call.Later(running.Period.End, new TicketsEnd { ItemId = item.Id });
        // Holds one entry per ticket: gaining 3 adds the same end three times.
        ends.AddRange(Enumerable.Repeat(running.Period.End, count));
        running.UpdateBadge();
    }
}
