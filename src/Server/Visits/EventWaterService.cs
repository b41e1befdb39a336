/*
 * Answers the watering event's page and a smaller reply with just the totals. Both calls start
 * from Running, which refuses when no run is on, and take their totals from the same WateringRun.
 * The page call also edits the player's tally, to remember which step it has shown them.
 */
namespace Varnel.Ostrel.Server.Visits;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>The page of the event in which all players water together.</summary>
public sealed class EventWaterService(World world) : EventWater.EventWaterBase
{
    const int LeastPollSeconds = 10;

    public override Task<EventPageReply> GetEventPage(Empty request, ServerCallContext context) => world.Run(context, call =>
    {
        var run = Running(call);
        var mine = call.Edit<WateringTally>(call.Me, run.Id);
        // A copy, so that marking steps as cleared for this reply leaves the event's own content
        // unchanged.
        var page = new EventPageReply(run.Event.Page)
        {
            CountEndTime = run.CountEnd,
            EventEndTime = run.Period.End,
            TotalWaterCount = run.TotalWaterings(call),
            TotalEntryCount = run.TotalEntries(call),
            MyWaterCount = mine.Waterings,
            CountIntervalSec = Math.Max(LeastPollSeconds, run.Event.Page.CountIntervalSec),
        };
        foreach (var step in page.StepList.Where(step => step.WaterCount <= page.TotalWaterCount)) step.Status = WaterStepStatus.Clear;

        // One past the number of cleared steps, but no further than the last: of 5 steps, 2
        // cleared give 3, and 5 cleared give 5.
        page.CurrentStep = Math.Min(page.StepList.Count(step => step.Status == WaterStepStatus.Clear) + 1, page.StepList.Count);
        page.WatchedStep = Math.Min(mine.WatchedStep, page.CurrentStep);
        page.CurrentStepImageUrl = run.Event.StepPictures[page.CurrentStep - 1];
        page.WatchedStepImageUrl = run.Event.StepPictures[page.WatchedStep - 1];
        // Set only after WatchedStep has been read, since the reply must carry the step shown last
        // time.
        mine.WatchedStep = page.CurrentStep;
        return page;
    });

    public override Task<TotalCountReply> GetTotalCount(Empty request, ServerCallContext context) => world.Run(context, call =>
    {
        var run = Running(call);
        return new TotalCountReply
        {
            EventId = run.Event.Page.EventId,
            TotalWaterCount = run.TotalWaterings(call),
            TotalEntryCount = run.TotalEntries(call),
        };
    });

    static WateringRun Running(Call call) => WateringRun.Current(call) ?? throw new Refusal("イベントは終了しました。");
}
