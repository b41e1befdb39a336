namespace Varnel.Ostrel.Server.People;

using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.Tutorial;
using Varnel.Ostrel.Server.World;

/// <summary>The players whom the server plays. They move in when somebody first needs them.</summary>
public static class Neighbours
{
    /// <summary>Different neighbours, chosen at random.</summary>
    public static long[] Pick(Call call, int count)
    {
        if (call.All<Neighbour>().Count == 0)
        {
            foreach (var rules in call.Rules.Neighbours) MoveIn(call, rules);
        }

        var all = call.All<Neighbour>().Select(neighbour => neighbour.Owner).Order().ToArray();
        call.Random.Shuffle(all);
        return [.. all.Take(count)];
    }

    static void MoveIn(Call call, NeighbourRules rules)
    {
        var player = Players.Create(call).Owner;
        call.Edit<Neighbour>(player);
        call.Edit<TutorialState>(player).SkipFirst();
        call.Edit<RoomLayout>(player).Items = [.. call.Room(rules.Room).EquipItems];

        var outfits = call.Edit<Outfits>(player);
        outfits.First = call.Look(rules.Looks[0]);
        outfits.Second = call.Look(rules.Looks[1]);

        var profile = call.Edit<ProfileState>(player);
        profile.Nickname = rules.Nickname;
        profile.AvatarNames = [.. rules.AvatarNames];
        profile.Portraits = [.. rules.Looks.Select(look => $"looks/{look}.png")];
    }
}
