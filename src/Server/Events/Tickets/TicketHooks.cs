namespace Varnel.Ostrel.Server.Events;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Gacha;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Proto.Store;
using Varnel.Ostrel.Server.Shops;
using Varnel.Ostrel.Server.World;

/// <summary>Lists the running event and its tickets, and lets tickets end with the week in which they were gained.</summary>
sealed class TicketHooks : IReplyFiller<StoreListReply>, IReplyFiller<GachaTicketReply>, IGoodsKind
{
    public void Fill(Call call, long player, StoreListReply reply)
    {
        if (TicketEvent.Current(call) is not { } running) return;

        reply.ShopInfoList.Add(running.Entrance());
        reply.EventLotteryTicketInfo = running.Tickets();
    }

    public void Fill(Call call, long player, GachaTicketReply reply) => reply.EventLotteryTicketInfo = TicketEvent.Current(call)?.Tickets();

    public void Gained(Call call, ClientItemMst item, int count)
    {
        if (item.Type != ItemType.EventLotteryTicket || TicketEvent.Current(call) is not { } running) return;

        var ends = call.Edit<OwnedItem>(call.Me, item.Id).Ends;
        if (!ends.Contains(running.Period.End)) call.Later(running.Period.End, new TicketsEnd { ItemId = item.Id });
        ends.AddRange(Enumerable.Repeat(running.Period.End, count));
        running.UpdateBadge();
    }
}
