namespace Varnel.Ostrel.Server.Quests;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.Tutorial;
using Varnel.Ostrel.Server.World;

/// <summary>The quests that are set for the acting player now.</summary>
public static class QuestBoard
{
    /// <summary>Newcomers have neither a ripe tree nor friends.</summary>
    static readonly QuestTask[] notOnFirstDay = [QuestTask.Harvest, QuestTask.VisitHarvest, QuestTask.LikeFruitsHarvest];

    /// <summary>Below this level quests count all the same, but without toasts, badges and rewards.</summary>
    public static bool IsOpen(Call call) => call.Get<Growth>(call.Me).Level >= call.Rules.Settings.QuestSetting.StartLv;

    /// <summary>Most daily quests count from the first look at them, so that a new player finds them still to do.</summary>
    public static bool CountsDays(Call call) =>
        call.Get<QuestNews>(call.Me).HasOpened || call.Get<TutorialState>(call.Me).Done.Contains(TutorialFlag.FirstQuest);

    /// <summary>
    /// Whether it also counts before that first look: the avatars and the trees that have been looked after want nothing more for long.
    /// What the guidance asks for doesn't count.
    /// </summary>
    public static bool CountsAtOnce(Call call, QuestTask task) =>
        task is QuestTask.Care or QuestTask.Watering or QuestTask.RandomVisitWatering or QuestTask.QuestClear
        && call.Get<TutorialState>(call.Me).Done.Contains(TutorialFlag.FirstTutorialMyPot);

    public static IEnumerable<PlayerQuest> Running(Call call) =>
        call.Calendar.Running<QuestSet>().SelectMany(run => run.Entry.Category switch
        {
            QuestCategory.Daily => OfToday(call, run.Entry),
            QuestCategory.Mission => NextSteps(call, run.Entry),
            _ => run.Entry.Quests.Select(quest => new PlayerQuest(call, run.Entry, quest, run.Period)).Where(quest => quest.IsPossible),
        });

    /// <summary>Whether a quest of that day brings the item.</summary>
    public static bool Brings(Call call, DateOnly day, string itemId) => new Calendar(call.Content, Time.StartOf(day)).Running<QuestSet>()
        .SelectMany(run => run.Entry.Quests, (run, quest) => PlayerQuest.RewardsOf(quest, run.Period))
        .Any(rewards => rewards.Any(reward => reward.ItemId == itemId));

    public static List<QuestProgress> Report(Call call) => [.. Running(call).Select(quest => quest.Report()).OfType<QuestProgress>()];

    /// <summary>The quests of a group take turns, day by day.</summary>
    static IEnumerable<PlayerQuest> OfToday(Call call, QuestSet set)
    {
        var day = new Period(Time.StartOf(call.Today), Time.StartOf(call.Today.AddDays(1)), call.Today.DayNumber);
        // The client knows the day's quests before the first look at them.
        var isFirstDay = !CountsDays(call) || call.Get<QuestNews>(call.Me).FirstDay == call.Today;
        return set.Quests.Where(quest => !isFirstDay || !notOnFirstDay.Contains(quest.Task)).GroupBy(quest => quest.Group)
            .Select(turns => new PlayerQuest(call, set, turns.ElementAt(day.Round % turns.Count()), day));
    }

    /// <summary>Of each chain the first mission that isn't claimed, or else the last.</summary>
    static IEnumerable<PlayerQuest> NextSteps(Call call, QuestSet set) =>
        set.Quests.GroupBy(quest => quest.Group, quest => new PlayerQuest(call, set, quest, Period.Always))
            .Select(chain => chain.FirstOrDefault(step => !step.IsClaimed) ?? chain.Last());
}
