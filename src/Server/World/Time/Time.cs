namespace Varnel.Ostrel.Server.World;

/// <summary>Spans in milliseconds, the unit of every time on the wire and in documents.</summary>
public static class Time
{
    public const long Second = 1000, Minute = 60 * Second, Hour = 60 * Minute, Day = 24 * Hour;

    const long JapanAhead = 9 * Hour;

    static readonly int unixDay = DateOnly.FromDateTime(DateTime.UnixEpoch).DayNumber;

    public static DateOnly DayOf(long time) => DateOnly.FromDayNumber((int)((time + JapanAhead) / Day) + unixDay);

    public static long StartOf(DateOnly day) => (day.DayNumber - unixDay) * Day - JapanAhead;

    /// <summary>The Monday of a day's week.</summary>
    public static DateOnly WeekOf(DateOnly day) => day.AddDays(-((int)day.DayOfWeek + 6) % 7);

    /// <summary>The first of a day's month.</summary>
    public static DateOnly MonthOf(DateOnly day) => day.AddDays(1 - day.Day);
}
