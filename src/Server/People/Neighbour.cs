namespace Varnel.Ostrel.Server.People;

using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.World;

/// <summary>Marks a player whom the server plays, and tells who they are.</summary>
public sealed class Neighbour : Document
{
    /// <summary>Counts from 0 in the order of moving in: characters, townsfolk, later characters. Features spread cases by it.</summary>
    public int Number { get; set; }
    public Character Character { get; set; } = new();

    /// <summary>When they last came for a deed on one of their days away.</summary>
    public long DroppedInAt { get; set; }

    /// <summary>The lines that they have said to players, each once, the latest last.</summary>
    public List<string> Said { get; set; } = [];

    /// <summary>The month, counted through the years, for which they have furnished and dressed.</summary>
    public int ChangedIn { get; set; }

    /// <summary>The same month, from 1 to 12.</summary>
    public int Month => (ChangedIn - 1) % 12 + 1;

    /// <summary>When they last played: at their hour on one of their days, or for a deed.</summary>
    public long LastSeen(long now)
    {
        var hour = NextSeen(now) - Time.Day;
        var usual = hour - (Time.DayOf(hour).DayNumber + Number) % (Character.DaysAway + 1) * Time.Day;
        return DroppedInAt <= now ? Math.Max(usual, DroppedInAt) : usual;
    }

    /// <summary>When their hour comes next: the time for their habits.</summary>
    public long NextSeen(long now)
    {
        var today = Time.StartOf(Time.DayOf(now)) + Character.Hour * Time.Hour + Number * 7 % 60 * Time.Minute;
        return today > now ? today : today + Time.Day;
    }
}
