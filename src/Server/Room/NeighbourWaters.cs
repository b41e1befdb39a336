namespace Varnel.Ostrel.Server.Room;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>A neighbour drops in and waters a player's tree, if it takes water.</summary>
public sealed class NeighbourWaters : AgendaEntry
{
    public long TreeOwner { get; set; }

    protected internal override void Run(Call call)
    {
        if (!Trees.Describe(call, TreeOwner).Waterable) return;

        // Neighbours look after their avatars before they go out.
        call.Grow(exp: 0, refill: true);
        Trees.Water(call, TreeOwner, ActionFrom.RandomVisit);
    }
}
