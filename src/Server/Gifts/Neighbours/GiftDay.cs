namespace Varnel.Ostrel.Server.Gifts;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Quests;
using Varnel.Ostrel.Server.World;

/// <summary>Plans a player's day: now and then a friend gives something or proposes an exchange, at their own hour.</summary>
public sealed class GiftDay : AgendaEntry
{
    protected internal override bool IsHabit => true;

    /// <summary>One of the acting player's friends who likes to give. All take part, or the same few would soon repeat themselves.</summary>
    internal static Neighbour? PickGiver(Call call) =>
        Neighbours.Pick(call, count: 1, one => one.Character.Temper is Temper.Eager or Temper.Kind && Friendships.IsFriend(call, one.Owner))
            .Select(one => call.Get<Neighbour>(one)).FirstOrDefault();

    protected internal override void Run(Call call)
    {
        GiftDeed? deed = (call.Today.DayNumber % call.Rules.Of<GiftRules>().NeighbourDays) switch
        {
            0 => new SurpriseGift { Player = call.Me },
            1 when FirstMissions.HaveOpened(call, QuestTask.GiftSend) => new ExchangeProposal { Player = call.Me },
            _ => null,
        };
        if (deed != null && PickGiver(call) is { } friend) call.Later(friend.NextSeen(call.Now), deed, friend.Owner);
        call.Later(Time.StartOf(call.Today.AddDays(1)), new GiftDay());
    }
}
