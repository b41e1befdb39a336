namespace Varnel.Ostrel.Server.World;

using Google.Protobuf;
using Varnel.Ostrel.Proto.Content;

/// <summary>What runs at a moment, what has run and what comes. It is computed from repeating schedules, so it has no last entry.</summary>
public sealed class Calendar(Content content, long now)
{
    /// <summary>The run of an event of <c>world/calendar/</c>; null between its runs.</summary>
    public Period? Current(string name) => Current(content.Get<Schedule>(name));

    public Period? Next(string name) => Next(content.Get<Schedule>(name));

    /// <summary>The run of an entry of the content; null between its runs.</summary>
    public Period? Current(IMessage entry) => Latest(entry) is { } period && now < period.End ? period : null;

    /// <summary>The last run that has begun, be it over or not.</summary>
    public Period? Latest(IMessage entry) =>
        ScheduleOf(entry) is { } schedule ? Nearest(schedule, RoundOf(schedule), step: -1) : Period.Always;

    public Period? Next(IMessage entry) => ScheduleOf(entry) is { } schedule ? Nearest(schedule, RoundOf(schedule) + 1, step: 1) : null;

    public IEnumerable<(T Entry, Period Period)> Running<T>() where T : IMessage<T>, new() => With<T>(Current);

    /// <summary>The entries that have run and don't now, each with its last run.</summary>
    public IEnumerable<(T Entry, Period Period)> Ended<T>() where T : IMessage<T>, new() =>
        With<T>(Latest).Where(run => run.Period.End <= now);

    /// <summary>The entries that don't run now but will, each with its next run.</summary>
    public IEnumerable<(T Entry, Period Period)> Coming<T>() where T : IMessage<T>, new() =>
        With<T>(entry => Current(entry) is null ? Next(entry) : null);

    IEnumerable<(T Entry, Period Period)> With<T>(Func<IMessage, Period?> periodOf) where T : IMessage<T>, new()
    {
        foreach (var entry in content.All<T>())
        {
            if (periodOf(entry) is { } period) yield return (entry, period);
        }
    }

    Schedule? ScheduleOf(IMessage entry) => entry as Schedule ?? content.ScheduleOf(entry);

    /// <summary>The last round that has begun; −1 before the first.</summary>
    int RoundOf(Schedule schedule)
    {
        if (now < schedule.Start) return -1;
        if (schedule.EveryDays > 0) return (int)((now - schedule.Start) / (schedule.EveryDays * Time.Day));
        if (schedule.EveryMonths == 0) return 0;

        var first = Time.DayOf(schedule.Start);
        var today = Time.DayOf(now);
        var round = ((today.Year - first.Year) * 12 + today.Month - first.Month) / schedule.EveryMonths;
        return Shift(schedule.Start, schedule, round) <= now ? round : round - 1;
    }

    /// <summary>The run of a round, or the first one before or after it that begins in a month of the schedule's season.</summary>
    static Period? Nearest(Schedule schedule, int round, int step)
    {
        var period = PeriodOf(schedule, round);
        while (period is not null && schedule.Months.Count > 0 && !schedule.Months.Contains(Time.DayOf(period.Start).Month))
            period = PeriodOf(schedule, round += step);
        return period;
    }

    static Period? PeriodOf(Schedule schedule, int round) => round < 0 || round > 0 && schedule is { EveryDays: 0, EveryMonths: 0 }
        ? null
        : new Period(Shift(schedule.Start, schedule, round), Shift(schedule.End, schedule, round), round);

    static long Shift(long time, Schedule schedule, int rounds)
    {
        var day = Time.DayOf(time);
        return time - Time.StartOf(day) + Time.StartOf(day.AddMonths(rounds * schedule.EveryMonths).AddDays(rounds * schedule.EveryDays));
    }
}
