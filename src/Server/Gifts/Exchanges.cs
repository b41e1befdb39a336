/*
 * Carries an exchange of goods between two players from proposal to delivery or return. Propose,
 * Accept, Execute, Reject and Cancel each act for call.Me on one shared ExchangeRecord: the later
 * steps load it through Edit, which checks the status as that player sees it, and all pass through
 * Move. Goods and Vozi leave a player in Deposit, when they propose or accept, and are noted on
 * their side of the record until Execute delivers the goods crosswise or BreakOff hands everything
 * back.
 */
namespace Varnel.Ostrel.Server.Gifts;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Daily;
using Varnel.Ostrel.Server.World;

/// <summary>The steps of an exchange, as the acting player takes them.</summary>
public static class Exchanges
{
    const string Note = "贈り合い";

    /// <summary>How the other side hears of each step.</summary>
    static readonly Dictionary<GiftboxExchangeStatus, PushType> pushes = new()
    {
        [GiftboxExchangeStatus.Proposed] = PushType.PresentExchangePropose,
        [GiftboxExchangeStatus.Accepted] = PushType.PresentExchangeAccept,
        [GiftboxExchangeStatus.Executed] = PushType.PresentExchangeExecute,
        [GiftboxExchangeStatus.RejectedBySelf] = PushType.PresentExchangeReject,
        [GiftboxExchangeStatus.CancelledBySelf] = PushType.PresentExchangeReject,
    };

    /// <summary>The newest first.</summary>
    public static IEnumerable<ExchangeRecord> Of(Call call) =>
        call.All<ExchangeRecord>(0).Where(one => one.Involves(call.Me)).OrderByDescending(one => one.Id, StringComparer.Ordinal);

    public static IEnumerable<ExchangeRecord> OpenWith(Call call, long friend) =>
        Of(call).Where(one => one.IsOpen() && one.PeerOf(call.Me).Player == friend);

    public static ExchangeRecord Find(Call call, string id) => call.Find<ExchangeRecord>(0, id) is { } found && found.Involves(call.Me)
        ? found
        : throw new Refusal("この贈り合いは期限が過ぎました。");

    public static ExchangeRecord Propose(Call call, long friend, OfferItems? offer)
    {
        // The record is kept under owner 0 instead of either player, so both sides find it by the
        // same id.
        var exchange = call.Edit<ExchangeRecord>(0, call.NewId());
        // Both numbers must be set before Deposit, which looks up the acting player's side and
        // their peer.
        exchange.Proposer.Player = call.Me;
        exchange.Partner.Player = friend;
        Deposit(call, exchange, offer);
        Move(call, exchange, GiftboxExchangeStatus.Proposed);
        return exchange;
    }

    public static void Accept(Call call, string id, OfferItems? offer)
    {
        var exchange = Edit(call, id, GiftboxExchangeStatus.Received);
        Deposit(call, exchange, offer);
        Move(call, exchange, GiftboxExchangeStatus.Accepted);
    }

    public static void Execute(Call call, string id)
    {
        var exchange = Edit(call, id, GiftboxExchangeStatus.Answered);
        // Each pass acts as the side whose goods these are, so the gift names them as its sender,
        // and both players earn friend points and count a gift sent. The Vozi that they paid stays
        // spent.
        foreach (var side in new[] { exchange.Proposer, exchange.Partner })
            Giving.Deliver(call.As(side.Player), exchange.PeerOf(side.Player).Player, side.Goods, Note, "贈り合いが成立しました♪");
        Move(call, exchange, GiftboxExchangeStatus.Executed);
    }

    /// <param name="apology">A word to the other side, which comes with their goods.</param>
    public static void Reject(Call call, string id, string apology = "")
    {
        var exchange = Edit(call, id, GiftboxExchangeStatus.Received, GiftboxExchangeStatus.Answered);
        BreakOff(call, exchange, GiftboxExchangeStatus.RejectedBySelf, apology);
    }

    /// <inheritdoc cref="Reject"/>
    public static void Cancel(Call call, string id, string apology = "")
    {
        var exchange = Edit(call, id, GiftboxExchangeStatus.Proposed, GiftboxExchangeStatus.Accepted);
        var limit = call.Rules.Of<GiftRules>().CancelsADay;
        var withdrawals = call.Edit<Withdrawals>(call.Me);
        if (withdrawals.On(call.Today) >= limit) throw new Refusal($"贈り合いをやめられるのは\n1日{limit}回までです。");

        // Count is set before Day, because On gives 0 for any other day. With 2 left from
        // yesterday, On gives 0 and Count becomes 1; were Day set first, the old 2 would pass for
        // today's and Count would become 3.
        withdrawals.Count = withdrawals.On(call.Today) + 1;
        withdrawals.Day = call.Today;
        BreakOff(call, exchange, GiftboxExchangeStatus.CancelledBySelf, apology);
    }

    internal static void BreakOff(Call call, ExchangeRecord exchange, GiftboxExchangeStatus status, string apology = "")
    {
        var word = apology == "" ? "" : $"\n「{apology}」";
        Return(call, exchange, $"贈り合いが成立しなかったため、お返しします{word}");
        Move(call, exchange, status);
    }

    /// <summary>Gives each side its items and Vozi back.</summary>
    internal static void Return(Call call, ExchangeRecord exchange, string reason)
    {
        foreach (var side in new[] { exchange.Proposer, exchange.Partner })
        {
            // Put skips quantities below 1, so a side that paid nothing gets no Vozi gift. It
            // notes the bought share on the Vozi alone, not on the items.
            Reward[] goods = [new() { ItemId = Wallet.VoziId, Qty = side.Paid }, .. side.Goods];
            GiftBox.Put(call, side.Player, goods, "贈り合いの返却", reason, isReturned: true, boughtVozi: side.PaidFromBought);
        }
    }

    static ExchangeRecord Edit(Call call, string id, params GiftboxExchangeStatus[] allowed)
    {
        var exchange = Find(call, id);
        // A step fails here once the other side has moved on, for example by cancelling while this
        // player still saw the offer.
        return allowed.Contains(exchange.StatusFor(call.Me)) ? call.Edit(exchange) : throw new Refusal("贈り合い内容に変更がありました。");
    }

    static void Deposit(Call call, ExchangeRecord exchange, OfferItems? offer)
    {
        var side = exchange.SideOf(call.Me);
        // Surrender spends Vozi, so the bought balance is read before and after it: 300 before and
        // 250 after make 50 to count as bought again if the exchange breaks off.
        var bought = call.Get<Wallet>(call.Me).PaidVozi;
        side.Goods = Giving.Surrender(call, exchange.PeerOf(call.Me).Player, offer, Note);
        // Surrender has already refused a null offer.
        side.Paid = offer!.Price;
        side.PaidFromBought = (int)(bought - call.Get<Wallet>(call.Me).PaidVozi);
    }

    /// <summary>Every step renews the deadline and tells the other side.</summary>
    static void Move(Call call, ExchangeRecord exchange, GiftboxExchangeStatus status)
    {
        var peer = exchange.PeerOf(call.Me).Player;
        exchange.SetStatusFor(call.Me, status);
        exchange.Until = call.Now + call.Rules.Of<GiftRules>().ExchangeHours * Time.Hour;
        call.Later(exchange.Until, new ExchangeDeadline { ExchangeId = exchange.Id });
        call.Notify(peer, NoticeKey.GiftboxExchange, exchange.Until);
        // A status without an entry in pushes throws here, so a new step needs one there too.
        Pushes.Send(call, peer, pushes[status]);
        // The turn reads the status only when it runs, so it acts on what the exchange has become
        // by then.
        GiftDeed.Answer(call, peer, new ExchangeTurn { ExchangeId = exchange.Id });
    }
}
