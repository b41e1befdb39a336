namespace Varnel.Ostrel.Server.Gifts;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.World;

/// <summary>Thanks a player for a gift with one in return, once a day.</summary>
sealed class ReturnGift : GiftDeed
{
    protected override void Act(Call call, Character who)
    {
        var thanked = call.Edit<LastThanks>(call.Me, $"{Player}");
        if (thanked.Day == call.Today) return;

        thanked.Day = call.Today;
        Giving.Send(call, Player, Choose(call, who, atMost: ItemRarity.Rare), GiftWords.Say(call, Player, who.Voice.Thanks));
    }
}
