/*
 * Holds both avatars' outfits, blank until they are dressed, and bundles them for replies without
 * copying them.
 */
namespace Varnel.Ostrel.Server.Room;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>What a player's two avatars wear.</summary>
public sealed class Outfits : Document
{
    public Coordinate First { get; set; } = new();
    public Coordinate Second { get; set; } = new();

    public CoordinateBundle ToBundle() => new() { Coordinate1 = First, Coordinate2 = Second };
}
