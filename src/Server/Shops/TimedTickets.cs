namespace Varnel.Ostrel.Server.Shops;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Server.World;

/// <summary>Tickets that last some days from when they are given.</summary>
sealed class TimedTickets : IGoodsKind
{
    static readonly Dictionary<ItemType, int> days = new()
    {
        [ItemType.GachaTicket1Day] = 1,
        [ItemType.GachaTicket3Day] = 3,
        [ItemType.GachaTicket7Day] = 7,
        [ItemType.PeloraTreeTicket] = 30,
    };

    public static bool Includes(ClientItemMst item) => days.ContainsKey(item.Type);

    /// <summary>When a copy that is given now will end; null for other items.</summary>
    public static long? EndOf(Call call, ClientItemMst item) =>
        days.TryGetValue(item.Type, out var lasts) ? call.Now + lasts * Time.Day : null;

    public void Gained(Call call, ClientItemMst item, int count)
    {
        if (EndOf(call, item) is not { } end) return;

        var ends = call.Edit<OwnedItem>(call.Me, item.Id).Ends;
        ends.AddRange(Enumerable.Repeat(end, count));
        ends.Sort();
        call.Later(end - TicketsEndSoon.Lead, new TicketsEndSoon { ItemId = item.Id, End = end });
        call.Later(end, new TicketsEnd { ItemId = item.Id });
    }
}
