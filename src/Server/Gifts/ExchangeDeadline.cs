namespace Varnel.Ostrel.Server.Gifts;

using Varnel.Ostrel.Server.World;

/// <summary>Forgets an exchange whose time is over. One that was still open returns its goods first.</summary>
sealed class ExchangeDeadline : AgendaEntry
{
    public string ExchangeId { get; set; } = "";

    protected internal override void Run(Call call)
    {
        if (call.Find<ExchangeRecord>(0, ExchangeId) is not { } exchange || call.Now < exchange.Until) return;

        if (exchange.IsOpen()) Exchanges.Return(call, exchange, "贈り合いの期限が過ぎたため、お返しします");
        call.Delete(exchange);
    }
}
