namespace Varnel.Ostrel.Server.Gifts;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.World;

/// <summary>Gives a friend something small, for no reason.</summary>
public sealed class SurpriseGift : GiftDeed
{
    protected override void Act(Call call, Character who) =>
        Giving.Send(call, Player, Choose(call, who, atMost: ItemRarity.Normal), GiftWords.WithGift(call, Player, who.Voice));
}
