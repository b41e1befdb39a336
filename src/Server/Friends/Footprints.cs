namespace Varnel.Ostrel.Server.Friends;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;

/// <summary>Who has watered or harvested a player's tree, newest first.</summary>
public sealed class Footprints : Document
{
    public List<Footprint> Visits { get; set; } = [];

    /// <summary>The visits that the acting player's list shows.</summary>
    public static List<Footprint> Of(Call call) =>
        [.. call.Get<Footprints>(call.Me).Visits.Where(visit => Blocks.Sees(call, visit.Visitor))];

    /// <summary>The first neighbour who comes asks to be friends, and so does each eager one. Neighbours keep no list.</summary>
    public static void Leave(Call call, long owner, TreeActionType action)
    {
        if (Neighbours.IsOne(call, owner)) return;
        var visits = call.Edit<Footprints>(owner);
        var isFirst = visits.Visits.Count == 0;
        visits.Visits = [new(call.Me, call.Now, action), .. visits.Visits.Take(call.Rules.Of<FriendRules>().Footprints - 1)];
        FriendRequests.Tell(call, owner, NoticeKey.Visitor);
        if (Neighbours.CharacterOf(call, call.Me) is { } visitor && (isFirst || visitor.Temper == Temper.Eager))
            NeighbourDeed.Answer(call.As(owner), call.Me, Deed.Request);
    }

    public sealed record Footprint(long Visitor, long At, TreeActionType Action);
}
