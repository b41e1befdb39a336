namespace Varnel.Ostrel.Server.Visits;

using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.Gifts;
using Varnel.Ostrel.Server.World;

/// <summary>When the count ends, sends the rewards of all cleared steps to a player who has watered often enough.</summary>
sealed class WateringRewards : AgendaEntry
{
    const string Title = "みんなで水やり";

    public string EventId { get; set; } = "";
    public Period Period { get; set; } = Period.Always;

    protected internal override void Run(Call call)
    {
        if (call.Content.Find<WateringEvent>(EventId) is not { } watering) return;

        var run = new WateringRun(watering, Period);
        if (call.Get<WateringTally>(call.Me, run.Id).Waterings < watering.Page.ClearConditionCount) return;
        // A save of an earlier version may have planned them twice.
        if (call.All<Gift>(call.Me).Any(gift => gift.Title == Title && gift.DeliveredAt == call.Now)) return;

        foreach (var step in watering.Page.StepList.Where(step => step.WaterCount <= run.TotalWaterings(call)))
            GiftBox.Put(call, call.Me, step.ItemList, Title, $"{step.WaterCount:#,0}回達成の報酬です");
    }
}
