namespace Varnel.Ostrel.Server.People;

using Varnel.Ostrel.Server.World;

/// <summary>
/// A hook that gives each neighbour what a feature needs of them: a stall, notes, an album, a habit on the agenda.
/// It runs once for each, when all have their names, outfits, rooms and items; in a saved world, at the first sign-in after it was added.
/// </summary>
public interface INeighbourTrait
{
    /// <param name="call">Acts as the neighbour.</param>
    void Give(Call call, Neighbour neighbour);
}
