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
        if (WasPaidBefore(call, run)) return;

        foreach (var step in watering.Page.StepList.Where(step => step.WaterCount <= run.TotalWaterings(call)))
            GiftBox.Put(call, call.Me, step.ItemList, Title, $"{step.WaterCount:#,0}回達成の報酬です");
    }

    /// <summary>
    /// Earlier versions planned the rewards at the first watering, so they may be planned twice. They also forgot whom they had paid while the
    /// clock was ahead. The history still tells, since each watering brings a fragment: there were enough, then came an entry from beyond the
    /// count's end, then rewards were opened.
    /// </summary>
    static bool WasPaidBefore(Call call, WateringRun run)
    {
        var history = call.All<HistoryEntry>(call.Me).OrderByDescending(entry => entry.Id, StringComparer.Ordinal).ToList();
        return call.All<Gift>(call.Me).Any(gift => gift.Title == Title && gift.DeliveredAt == call.Now)
            || history.SkipWhile(IsOther).SkipWhile(entry => entry.At < call.Now).Count(IsCounted) >= run.Event.Page.ClearConditionCount
            // Two months ahead the waterings were dropped from the history. Then the opened rewards must do, until this version has sent some.
            || !call.All<WateringTally>(call.Me).Any(tally => tally.IsRewarded && tally.Id != run.Id)
            && history.TakeWhile(entry => entry.At >= run.Period.Start).SkipWhile(IsOther)
                .Any(entry => entry.At >= run.Period.Start + 59 * Time.Day);

        static bool IsOther(HistoryEntry entry) => entry.Source.Detail != Title;

        bool IsCounted(HistoryEntry entry) =>
            entry.Source == Source.Watering && !Wallet.IsCurrency(entry.ItemId) && entry.At >= run.Period.Start && entry.At < call.Now;
    }
}
