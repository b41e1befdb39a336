/*
 * Decides for NoteWriter.Fits whether a script's occasion holds, from the sales, level and task
 * counts of the player whom the call acts as.
 */
namespace Varnel.Ostrel.Server.Notes;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.Market;
using Varnel.Ostrel.Server.World;

/// <summary>What the acting player did yesterday or today, and their friends may write about.</summary>
static class NoteNews
{
    const int RoundLevel = 10;

    /// <summary>
    /// A level such as 20 counts for as long as the player stays on it.
    /// </summary>
    public static bool Has(Call call, NoteOccasion occasion) => occasion switch
    {
        NoteOccasion.Badge => HasDone(call, QuestTask.OwnBadge),
        NoteOccasion.Layout => HasDone(call, QuestTask.PotLayout),
        NoteOccasion.Outing => HasDone(call, QuestTask.WateringCountOther),
        NoteOccasion.Sale => call.All<StallSale>(call.Me).Any(sale => call.Today.DayNumber - Time.DayOf(sale.At).DayNumber <= 1),
        NoteOccasion.Level => call.Get<Growth>(call.Me).Level % RoundLevel == 0,
        _ => false,
    };

    static bool HasDone(Call call, QuestTask task)
    {
        var counts = call.Get<TaskCounts>(call.Me);
        // If today is day 100, counts from day 99 pass and those from day 98 don't.
        return call.Today.DayNumber - counts.Day.DayNumber <= 1 && counts.On(counts.Day, task) > 0;
    }
}
