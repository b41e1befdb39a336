namespace Varnel.Ostrel.Server.World;

/// <summary>One run of something on the calendar. It holds from its start up to, but not at, its end.</summary>
/// <param name="Round">Counts the runs from 0, so that what a player has done in one doesn't hold in the next.</param>
public sealed record Period(long Start, long End, int Round)
{
    /// <summary>Of what has no schedule. Clients take an end of 0 as over, and the year 2100 as open-ended.</summary>
    public static readonly Period Always = new(Time.StartOf(new DateOnly(2020, 1, 1)), Time.StartOf(new DateOnly(2100, 1, 2)), 0);

    public bool IsLastDay(long now) => Time.DayOf(End - 1) == Time.DayOf(now);
}
