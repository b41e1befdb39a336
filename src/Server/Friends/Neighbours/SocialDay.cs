namespace Varnel.Ostrel.Server.Friends;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;

/// <summary>
/// Plans a player's day: some friends yell, some neighbours like the room, a stranger asks to be friends; each at their own hour.
/// The eager ask on any day, the kind only on Sundays.
/// </summary>
public sealed class SocialDay : AgendaEntry
{
    protected internal override bool IsHabit => true;

    protected internal override void Run(Call call)
    {
        var rules = call.Rules.Of<FriendRules>();
        var isSunday = call.Today.DayOfWeek == DayOfWeek.Sunday;
        var tomorrow = Time.StartOf(call.Today.AddDays(1));

        // Whoever yells at many has many answers to collect. More than a day allows would only pile up.
        var hasRoom = Yells.Waiting(call) + rules.YellsADay <= call.Rules.Of<YellRules>().CollectsADay;
        Plan(call, Deed.Yell, hasRoom ? rules.YellsADay : 0, neighbour => Friendships.IsFriend(call, neighbour.Owner));
        Plan(call, Deed.Like, rules.LikesADay, neighbour => neighbour.Character.Temper != Temper.Shy);
        Plan(call, Deed.Request, count: 1, neighbour => !Friendships.IsFriend(call, neighbour.Owner)
            && (neighbour.Character.Temper == Temper.Eager || neighbour.Character.Temper == Temper.Kind && isSunday));
        if (FriendLists.With(call, FriendStatus.Friend).Count > 0) call.Notify(call.Me, NoticeKey.VoziYellSend, until: tomorrow);
        call.Later(tomorrow, new SocialDay());
    }

    static void Plan(Call call, Deed deed, int count, Func<Neighbour, bool> fits)
    {
        foreach (var one in Neighbours.Pick(call, count, fits))
            call.Later(call.Get<Neighbour>(one).NextSeen(call.Now), new NeighbourDeed { Player = call.Me, Deed = deed }, one);
    }
}
