/*
 * Ends an exchange whose time has run out, returning open goods before the record that holds them
 * is deleted.
 */
namespace Varnel.Ostrel.Server.Gifts;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>Forgets an exchange whose time is over. One that was still open returns its goods first.</summary>
sealed class ExchangeDeadline : AgendaEntry
{
    public string ExchangeId { get; set; } = "";

    protected internal override bool ComesEarly => true;

    protected internal override void Run(Call call)
    {
        var span = call.Rules.Of<GiftRules>().ExchangeHours * Time.Hour;
        // The record may be gone already, or its end may still lie ahead; either way there is
        // nothing to do.
        if (call.Find<ExchangeRecord>(0, ExchangeId) is not { } exchange || call.Now < call.EndOf(exchange.Until - span, span)) return;

        if (exchange.IsOpen()) Exchanges.Return(call, exchange, "贈り合いの期限が過ぎたため、お返しします");
        call.Delete(exchange);
        long[] players = [exchange.Proposer.Player, exchange.Partner.Player];
        // Checked after the deletion, so a player keeps the notice only if other exchanges remain.
        foreach (var player in players.Where(player => !Exchanges.Of(call.As(player)).Any()))
            call.Withdraw(player, NoticeKey.GiftboxExchange);
    }
}
