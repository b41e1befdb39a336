namespace Varnel.Ostrel.Server.Daily;

using Varnel.Ostrel.Server.World;

/// <summary>How far a player's stamps have come on one run of a board.</summary>
public sealed class BoardState : Document
{
    public int Cell { get; set; }
    public DateOnly StampedOn { get; set; }
}
