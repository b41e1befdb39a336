namespace Varnel.Ostrel.Server.Shops;

using Varnel.Ostrel.Server.World;

/// <summary>A player's results that wait for a decision.</summary>
public sealed class HeldDraws : Document
{
    public HeldDraw? Tutorial { get; set; }
    public HeldDraw? Trial { get; set; }

    /// <summary>The day on which the last trial was bought or given up.</summary>
    public DateOnly TrialEndedOn { get; set; }
}
