namespace Varnel.Ostrel.Server.Gifts;

using Varnel.Ostrel.Server.World;

/// <summary>When a neighbour last gave something back to the player whose number is the id.</summary>
sealed class LastThanks : Document
{
    public DateOnly Day { get; set; }
}
