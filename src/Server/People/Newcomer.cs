namespace Varnel.Ostrel.Server.People;

using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.World;

/// <summary>How the neighbours stand with a new player: the closed ones block them, and in a crowd many are friends at once.</summary>
sealed class Newcomer : IFirstArrival
{
    const int FriendsInCrowd = 150;

    public void Arrive(Call call)
    {
        foreach (var closed in Neighbours.All(call).Where(neighbour => neighbour.Character.Temper == Temper.Closed))
            Blocks.Block(call.As(closed.Owner), call.Me);
        if (call.Options.Population == Population.Crowd) Neighbours.Befriend(call, FriendsInCrowd);
    }
}
