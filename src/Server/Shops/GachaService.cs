/*
 * Answers requests to show gachas, pay for them and draw, and lists the player's tickets. A paid
 * turn makes a GachaTurn, which refuses closed or locked themes, then takes the price or ticket,
 * draws, books the result and, except for zorido, adds presents. Each request needs a GachaTurn of
 * its own, because that object keeps the counts from before the turn. Trial draws are left to
 * Trials.
 */
namespace Varnel.Ostrel.Server.Shops;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.Gacha;
using Varnel.Ostrel.Server.Money;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.World;

/// <summary>Draws and what pays for them.</summary>
public sealed partial class GachaService(World world) : Gacha.GachaBase
{
    public override Task<ThemeDetailReply> ThemeDetail(ThemeIdRequest request, ServerCallContext context) => world.Run(context, call =>
    {
        // A theme whose last run is over can still be shown; GachaTurn is what refuses to turn it,
        // unless a memory reopens it.
        var (theme, period) = GachaThemes.Find(call, request.ThemeId);
        return GachaThemes.Detail(call, theme, period);
    });

    public override Task<TurnVoziReply> TurnVozi(TurnVoziRequest request, ServerCallContext context) => world.Run(context, call =>
    {
        var turn = new GachaTurn(call, request.ThemeId, request.GachaId);
        // Charge refuses a wrong currency or turn type before Pay is reached, and returns the
        // price with the player's first-turn discount already in it.
        call.Pay(Wallet.VoziId, turn.Charge("vozi", request.TurnType), request.Price, turn.Source);
        var sets = turn.Book(turn.Draw(request.TurnType));
        return new TurnVoziReply
        {
            ItemList = { sets },
            BonusItemList = { request.TurnType == TurnType.Multi ? call.Give(call.Me, turn.Theme.MultiBonus, turn.Source) : [] },
            PresentItemList = { turn.Presents(sets.Count) },
            AdditiveAnimList = { turn.Theme.ExtraAnimations },
        };
    });

    public override Task<TurnZoridoReply> TurnZorido(TurnZoridoRequest request, ServerCallContext context) => world.Run(context, call =>
    {
        var turn = new GachaTurn(call, request.ThemeId, request.GachaId);
        call.Pay(Wallet.ZoridoId, turn.Charge("zorido", request.TurnType), request.Price, turn.Source);
        // Book raises the turn count, but Presents isn't called, so these draws don't count
        // towards presents.
        return new TurnZoridoReply { ItemList = { turn.Book(turn.Draw(request.TurnType)) } };
    });

    public override Task<TurnTicketReply> TurnTicket(TurnTicketRequest request, ServerCallContext context) => world.Run(context, call =>
    {
        var turn = new GachaTurn(call, request.ThemeId, request.GachaId);
        // A ticket turn doesn't go through Charge, so this flag decides whether it is allowed, and
        // a first-turn discount is left for later.
        if (!turn.Gacha.UseTicket) throw new Refusal("このガチャではガチャ券を使えません。");

        // Among tickets of the wanted rarity, the one whose first end comes soonest is used.
        // Entries without an end are dropped before, as Ends[0] would fail on them; if none is
        // left, MinBy gives null and the turn is refused.
        var ticket = Items.Of(call, call.Me, ItemCategory.GachaTicket)
            .Where(held => held.Ends.Count > 0 && call.Item(held.Id).Rarity == request.TicketRarity)
            .MinBy(held => held.Ends[0]) ?? throw new Refusal("ガチャ券が足りません。");
        call.Take(call.Me, ticket.Id, 1, turn.Source);
        return new TurnTicketReply
        {
            ItemList = { turn.Book(turn.Draw(TurnType.Single, least: request.TicketRarity)) },
            PresentItemList = { turn.Presents(1) },
            AdditiveAnimList = { turn.Theme.ExtraAnimations },
        };
    });

    public override Task<TurnExclusiveTicketReply> TurnExclusiveTicket(TurnExclusiveTicketRequest request, ServerCallContext context) =>
        world.Run(context, call =>
        {
            var turn = new GachaTurn(call, request.ThemeId, request.GachaId);
            // A price of 0 takes no ticket, but Charge has still checked the turn and marked the
            // first-turn discount as used.
            if (turn.Charge("ticket", request.TurnType) is > 0 and var price)
                call.Take(call.Me, turn.Detail.ExclusiveTicketId, price, turn.Source);
            var sets = turn.Book(turn.Draw(request.TurnType));
            return new TurnExclusiveTicketReply
            {
                ItemList = { sets },
                PresentItemList = { turn.Presents(sets.Count) },
                AdditiveAnimList = { turn.Theme.ExtraAnimations },
            };
        });

    public override Task<Trail7GachaPopupReply> Trial7GachaPopup(Empty request, ServerCallContext context) => world.Run(context, call =>
        new Trail7GachaPopupReply { Price = call.Rules.Of<GachaRules>().TrialPrice });

    public override Task<Trial7GachaThemeListReply> Trial7GachaThemeList(Empty request, ServerCallContext context) =>
        world.Run(context, call => new Trial7GachaThemeListReply
        {
            ThemeInfoList = { Trials.Themes(call).Select(run => ThemeLists.Info(call, run.Entry, run.Period)) },
        });

    public override Task<TurnTrial7GachaReply> TurnTrial7Gacha(TurnTrial7GachaRequest request, ServerCallContext context) =>
        world.Run(context, call => Trials.Draw(call, request.ThemeId, request.GachaId));

    public override Task<Empty> Trial7GachaEnd(Trial7GachaEndRequest request, ServerCallContext context) =>
        world.Do(context, call => Trials.End(call));

    public override Task<GachaTicketReply> GetUserGachaTicketInfo(Empty request, ServerCallContext context) => world.Run(context, call =>
        call.Gather(call.Me, Tickets(call)));

    /// <summary>
    /// Each end of a ticket makes one row, and rows with the same end and rarity are counted
    /// together, even for different ticket items. A ticket with the ends 10, 10 and 20 gives a
    /// stack of 2 for 10 and one of 1 for 20. Stacks are sorted by end, then by rarity.
    /// </summary>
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
        ExclusiveTicketInfo = ExclusiveTicket(call),
        BreachTicketInfo = BreachTickets(call),
    };

    /// <summary>The reply has room for one: that of the theme which ends last.</summary>
    static ExclusiveTicketInfo? ExclusiveTicket(Call call) =>
        (from run in call.Calendar.Running<GachaTheme>().Concat(call.Calendar.Ended<GachaTheme>())
         where run.Entry.Detail.ExclusiveTicketId != ""
         orderby run.Period.End descending
         select new ExclusiveTicketInfo
         {
             ShopId = "exclusive_pack",
             Ticket = Items.Held(call, run.Entry.Detail.ExclusiveTicketId),
             ExpireTime = run.Period.End,
         }).FirstOrDefault();

    static BreachTicketInfo BreachTickets(Call call)
    {
        var info = new BreachTicketInfo { ShopSchemeParam = "vozipack" };
        // Without a breach ticket in the content, the reply carries the shop parameter alone.
        if (call.Content.Items.Values.FirstOrDefault(item => item.Type == ItemType.BreachTicket) is not { } ticket) return info;

        info.BreachTicketItemId = ticket.Id;
        info.ShopEndTime = VoziWares.SaleEnd(call, ticket.Id);
        // The expiry is the end of Period.Always, not one read from the held tickets.
        info.BreachTicketInfoList.Add(new SoldOutBreachTicketInfo { Ticket = Items.Held(call, ticket.Id), ExpireTime = Period.Always.End });
        return info;
    }
}
