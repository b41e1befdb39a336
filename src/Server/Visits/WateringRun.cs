namespace Varnel.Ostrel.Server.Visits;

using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.World;

/// <summary>One run of a watering event. To the waterings that really happen it adds those of other towns, evenly over time.</summary>
sealed record WateringRun(WateringEvent Event, Period Period)
{
    /// <summary>The id of its tallies.</summary>
    public string Id => $"{Event.Page.EventId}-{Period.Round}";

    public long CountEnd => Math.Min(Period.End, Period.Start + Event.CountDays * Time.Day);

    public static WateringRun? Current(Call call) =>
        call.Calendar.Running<WateringEvent>().Select(run => new WateringRun(run.Entry, run.Period)).FirstOrDefault();

    public long TotalWaterings(Call call) =>
        call.Get<WateringTally>(0, Id).Waterings + Counted(call) * Event.TownWateringsAnHour / Time.Hour;

    /// <summary>Most join early.</summary>
    public long TotalEntries(Call call) =>
        call.Get<WateringTally>(0, Id).Entries + (long)(Event.TownEntries * Math.Sqrt((double)Counted(call) / (CountEnd - Period.Start)));

    long Counted(Call call) => Math.Min(call.Now, CountEnd) - Period.Start;
}
