namespace Varnel.Ostrel.Server.Shops;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Gacha;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.World;

/// <summary>Draws and what pays for them.</summary>
public sealed class GachaService(World world) : Gacha.GachaBase
{
    public override Task<GachaTicketReply> GetUserGachaTicketInfo(Empty request, ServerCallContext context) => world.Run(context, call =>
        call.Gather(call.Me, Tickets(call)));

    static GachaTicketReply Tickets(Call call) => new()
    {
        ExpireInfo =
        {
            from ticket in Items.Of(call, call.Me, ItemCategory.GachaTicket)
            from end in ticket.Ends
            group ticket by (End: end, call.Item(ticket.Id).Rarity) into stack
            orderby stack.Key
            select new TicketExpire { ExpDt = stack.Key.End, TicketRarity = stack.Key.Rarity, TicketCount = stack.Count() },
        },
        BreachTicketInfo = new BreachTicketInfo { ShopSchemeParam = "vozipack" },
    };
}
