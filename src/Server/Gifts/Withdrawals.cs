namespace Varnel.Ostrel.Server.Gifts;

using Varnel.Ostrel.Server.World;

/// <summary>How often a player has withdrawn from an exchange, on the last day on which they did.</summary>
public sealed class Withdrawals : Document
{
    public DateOnly Day { get; set; }
    public int Count { get; set; }

    public int On(DateOnly day) => day == Day ? Count : 0;
}
