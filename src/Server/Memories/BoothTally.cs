namespace Varnel.Ostrel.Server.Memories;

using Varnel.Ostrel.Server.World;

/// <summary>What a player has done with the photos of one booth.</summary>
public sealed class BoothTally : Document
{
    public int Saves { get; set; }
    public int Shares { get; set; }
}
