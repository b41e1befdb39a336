namespace Varnel.Ostrel.Server.Visits;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;

/// <summary>Counts each watering for the running event. A player's first one enters them for its rewards.</summary>
sealed class WateringCounter : ITaskListener
{
    public void Counted(Call call, QuestTask task, int amount, IReadOnlyList<string> details)
    {
        if (task != QuestTask.Watering || WateringRun.Current(call) is not { } run || call.Now >= run.CountEnd) return;

        // Nobody asks for a run that is over.
        if (call.Find<WateringTally>(0, run.Id) is null)
            foreach (var old in call.All<WateringTally>().Where(tally => tally.Id != run.Id)) call.Delete(old);

        var all = call.Edit<WateringTally>(0, run.Id);
        var mine = call.Edit<WateringTally>(call.Me, run.Id);
        if (mine.Waterings == 0)
        {
            all.Entries++;
            if (!Neighbours.IsOne(call, call.Me))
                call.Later(run.CountEnd, new WateringRewards { EventId = run.Event.Page.EventId, Period = run.Period });
        }
        all.Waterings += amount;
        mine.Waterings += amount;
    }
}
