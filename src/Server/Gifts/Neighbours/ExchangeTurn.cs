namespace Varnel.Ostrel.Server.Gifts;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;

/// <summary>
/// Takes a neighbour's next step in an exchange. They answer with something as rare as what they are offered;
/// the picky refuse, and the fickle withdraw their answer unless the player is quick.
/// </summary>
sealed class ExchangeTurn : GiftDeed
{
    const long SecondThoughts = Time.Minute;

    public string ExchangeId { get; set; } = "";

    protected override void Act(Call call, Character who)
    {
        if (call.Find<ExchangeRecord>(0, ExchangeId) is not { } exchange) return;

        switch (exchange.StatusFor(call.Me))
        {
            case GiftboxExchangeStatus.Received or GiftboxExchangeStatus.Answered when who.Temper == Temper.Picky:
                Exchanges.Reject(call, ExchangeId, Neighbours.Say(call, voice => voice.Apologies));
                break;
            case GiftboxExchangeStatus.Received:
                var rarest = exchange.SideOf(Player).Goods.Max(goods => call.Item(goods.ItemId).Rarity);
                Exchanges.Accept(call, ExchangeId, Choose(call, who, rarest));
                if (who.Temper == Temper.Fickle)
                    call.Later(call.Now + SecondThoughts, new ExchangeTurn { Player = Player, ExchangeId = ExchangeId });
                break;
            case GiftboxExchangeStatus.Answered:
                Exchanges.Execute(call, ExchangeId);
                break;
            case GiftboxExchangeStatus.Accepted when call.Get<Withdrawals>(call.Me).On(call.Today) < call.Rules.Of<GiftRules>().CancelsADay:
                Exchanges.Cancel(call, ExchangeId, Neighbours.Say(call, voice => voice.Apologies));
                break;
        }
    }
}
