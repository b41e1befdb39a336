namespace Varnel.Ostrel.Server.Visits;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;

/// <summary>Counts each watering for the running event. The one that makes them enough enters a player for its rewards.</summary>
sealed class WateringCounter : ITaskListener
{
    public void Counted(Call call, QuestTask task, int amount, IReadOnlyList<string> details)
    {
        if (task != QuestTask.Watering || WateringRun.Current(call) is not { } run || call.Now >= run.CountEnd) return;

        // Nobody asks for a run that is over. Players keep theirs: if the clock is set back, it goes on, and mustn't be rewarded twice.
        if (call.Find<WateringTally>(0, run.Id) is null)
        {
            var others = call.All<WateringTally>().Where(tally => !IsPlayers(call, tally.Owner));
            foreach (var old in others.Where(tally => tally.Id != run.Id)) call.Delete(old);
        }

        var all = call.Edit<WateringTally>(0, run.Id);
        var mine = call.Edit<WateringTally>(call.Me, run.Id);
        if (mine.Waterings == 0) all.Entries++;
        all.Waterings += amount;
        mine.Waterings += amount;
        if (mine.IsRewarded || mine.Waterings < run.Event.Page.ClearConditionCount || !IsPlayers(call, call.Me)) return;

        mine.IsRewarded = true;
        call.Later(run.CountEnd, new WateringRewards { EventId = run.Event.Page.EventId, Period = run.Period });
    }

    static bool IsPlayers(Call call, long owner) => owner != 0 && !Neighbours.IsOne(call, owner);
}
