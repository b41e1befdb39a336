/*
 * Checks the times of events, which are in milliseconds. FaultOf holds the rules as a pure
 * function of the schedule, and Faults reports its result under "end".
 */
using Varnel.Ostrel.Proto.Content;

namespace ContentBuilder.Master.Kinds;

/// <summary>When the events take place that have no entry of their own to carry a schedule.</summary>
sealed class CalendarKind() : ContentKind<Schedule>("world/calendar/*.json")
{
    const long Day = 86_400_000;
    const int LongestMonth = 31;

    /// <summary>
    /// The first matching arm decides, so later arms can count on a positive length and on repeats
    /// that are not negative.
    /// </summary>
    public static string? FaultOf(Schedule schedule) => schedule switch
    {
        { Start: <= 0 } => "a schedule needs its start",
        _ when schedule.End <= schedule.Start => "it ends before it begins",
        { EveryDays: < 0 } or { EveryMonths: < 0 } or { EveryDays: > 0, EveryMonths: > 0 } => "it repeats either by days or by months",
        { Months.Count: > 0, EveryDays: 0 } => "only what repeats by days keeps to months",
        _ when schedule.Months.Any(month => month is < 1 or > 12) => "a month is a number from 1 to 12",
        _ when (schedule.EveryDays + schedule.EveryMonths * LongestMonth) * Day is > 0 and var round
            && schedule.End - schedule.Start > round =>
            "it begins again before it has ended",
        _ => null,
    };

    protected override IEnumerable<ContentException> Faults(MessageFile<Schedule> file, Sources sources) =>
        FaultOf(file.Message) is { } fault ? [file.Fault("end", fault)] : [];
}
