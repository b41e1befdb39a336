namespace Varnel.Ostrel.Server.People;

using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.World;

/// <summary>Marks a player whom the server plays, and tells who they are.</summary>
public sealed class Neighbour : Document
{
    /// <summary>Counts from 0 in the order of moving in, the named characters first. Features spread their cases by it.</summary>
    public int Number { get; set; }
    public Character Character { get; set; } = new();

    /// <summary>When they last played, going by their hour.</summary>
    public long LastSeen(long now) => NextSeen(now) - Time.Day;

    /// <summary>When they play next: the time for their daily habits.</summary>
    public long NextSeen(long now)
    {
        var today = Time.StartOf(Time.DayOf(now)) + Character.Hour * Time.Hour + Number * 7 % 60 * Time.Minute;
        return today > now ? today : today + Time.Day;
    }
}
