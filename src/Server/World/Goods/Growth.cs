namespace Varnel.Ostrel.Server.World;

/// <summary>A player's level and the energy spent since the last refill.</summary>
public sealed class Growth : Document
{
    public int Level { get; set; } = 1;

    /// <summary>Experience within the level.</summary>
    public int Exp { get; set; }
    public int SpentEnergy { get; set; }
}
