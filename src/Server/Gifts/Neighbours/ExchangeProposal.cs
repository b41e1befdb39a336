namespace Varnel.Ostrel.Server.Gifts;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.World;

/// <summary>Proposes an exchange, unless one is open between the two.</summary>
public sealed class ExchangeProposal : GiftDeed
{
    protected override void Act(Call call, Character who)
    {
        if (!Exchanges.OpenWith(call, Player).Any()) Exchanges.Propose(call, Player, Choose(call, who, atMost: ItemRarity.Rare));
    }
}
