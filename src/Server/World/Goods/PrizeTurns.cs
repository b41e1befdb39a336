namespace Varnel.Ostrel.Server.World;

/// <summary>What comes again and again has several clothes or pieces of furniture for the same deed. Each round brings another.</summary>
public static class PrizeTurns
{
    public static IEnumerable<T> OfRound<T>(this IEnumerable<T> prizes, int round, Func<T, string> idOf) where T : class
    {
        var turns = prizes.Where(prize => idOf(prize)[^2..] is "-F" or "-P").ToList();
        return prizes.Where(prize => !turns.Contains(prize) || prize == turns[round % turns.Count]);
    }
}
