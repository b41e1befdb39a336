/*
 * Joins a quest's fixed data, one run of it and the player's stored QuestState. Reads go through
 * State, which ignores what another round has left, and writes go through Edit, which first clears
 * it. A gain passes from Advance to ReportLater and leaves with Report; Claim closes the run.
 * Missions keep no count here: theirs comes from TaskCounts.
 */
namespace Varnel.Ostrel.Server.Quests;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Server.World;

/// <summary>One run of a quest, for the acting player.</summary>
public sealed class PlayerQuest(Call call, QuestSet set, QuestMasterItem master, Period period)
{
    /// <summary>
    /// Shared by all players and only for reading. A write must go through Edit, or it would show
    /// up in every quest without a state.
    /// </summary>
    static readonly QuestState untouched = new();
    static readonly Source source = new("クエスト");

    public QuestMasterItem Master => master;
    public Period Period => period;
    public bool IsClaimed => State.IsClaimed;
    /// <summary>
    /// The cap lets Status test for equality: with a TaskCount of 5, a mission whose task was done
    /// 8 times counts 5.
    /// </summary>
    public int Count => Math.Min(IsMission ? call.Get<TaskCounts>(call.Me).Ever(master.Task) : State.Count, master.TaskCount);

    public QuestStatus Status => IsClaimed ? QuestStatus.Rewarded : Count == master.TaskCount ? QuestStatus.Clear : QuestStatus.Progress;

    /// <summary>Whoever has made all badges can't make another, and isn't asked to.</summary>
    public bool IsPossible =>
        master.Task != QuestTask.SpOwnBadge || Count > 0 || call.Content.Trees.Any(tree => call.StockOf(tree.BadgeId) == 0);

    bool IsMission => master.Category == QuestCategory.Mission;

    /// <summary>
    /// A state of another round stays stored, but reads as nothing counted and nothing claimed.
    /// </summary>
    QuestState State => call.Find<QuestState>(call.Me, master.Id) is { } state && state.Round == period.Round ? state : untouched;

    IEnumerable<Reward> ExtraRewards =>
        master.Task == QuestTask.QuestClear && call.Today.DayOfWeek is DayOfWeek.Saturday or DayOfWeek.Sunday ? set.WeekendRewards : [];

    /// <summary>What a run of the quest brings.</summary>
    internal static IEnumerable<Reward> RewardsOf(QuestMasterItem master, Period period) =>
        master.Rewards.OfRound(period.Round, reward => reward.ItemId);

    public QuestProgress Describe() => new()
    {
        QuestId = master.Id,
        Progress = IsClaimed ? master.TaskCount : Count,
        Status = Status,
        StartTime = period.Start,
        EndTime = period.End,
        ExtraRewards = { ExtraRewards },
    };

    /// <summary>Takes in what <see cref="Call.Count"/> has just counted, and answers by how much the quest has moved.</summary>
    public int Advance(int amount)
    {
        if (IsClaimed) return 0;
        // TaskCounts already includes the amount, so the total before it is Ever less amount. With
        // a TaskCount of 5, an Ever of 6 and an amount of 3, the mission went from 3 to 5 and
        // gains 2. Had it been full before, the difference would be zero or less, hence the Max.
        if (IsMission) return Math.Max(Count - (call.Get<TaskCounts>(call.Me).Ever(master.Task) - amount), 0);

        // Only what still fits counts: at 2 of 3, an amount of 5 gains 1. A full quest gains 0 and
        // isn't written to.
        var gain = Math.Min(amount, master.TaskCount - Count);
        if (gain > 0) Edit().Count += gain;
        return gain;
    }

    public void ReportLater(int gain)
    {
        Edit().Unreported += gain;
        call.Raise(call.Me, Signal.Quest);
    }

    /// <summary>Tells of a gain once; null when there is none.</summary>
    public QuestProgress? Report()
    {
        if (State.Unreported == 0) return null;

        var progress = Describe();
        progress.Diff = State.Unreported;
        // Cleared once the Diff is taken, so the next report tells only of newer gains.
        Edit().Unreported = 0;
        return progress;
    }

    public QuestAchievementReply Claim()
    {
        if (IsClaimed) throw new Refusal("このごほうびはもう受け取りました。");
        if (Status != QuestStatus.Clear) throw new Refusal("このクエストはまだクリアしていません。");

        MarkClaimed();
        var title = master.Title.ReplaceLineEndings("");
        // Needs MarkClaimed to have run, since this quest is among those checked.
        var isLast = set.Quests.All(quest => new PlayerQuest(call, set, quest, period).IsClaimed);
        return new QuestAchievementReply
        {
            Rewards = { call.Give(call.Me, RewardsOf(master, period).Concat(ExtraRewards), source with { Detail = title }) },
            ImageUrl = isLast ? set.FinalePicture : "",
        };
    }

    /// <summary>
    /// Checks nothing and gives nothing, as FirstMissions.Skip needs it. Claim does the checks
    /// before.
    /// </summary>
    public void MarkClaimed()
    {
        var state = Edit();
        state.IsClaimed = true;
        state.Unreported = 0;
    }

    /// <summary>What is left from an earlier run doesn't hold in this one.</summary>
    QuestState Edit()
    {
        // Claiming and counting both start here, so a new round begins from zero at its first
        // write.
        var state = call.Edit<QuestState>(call.Me, master.Id);
        if (state.Round == period.Round) return state;

        state.Round = period.Round;
        state.Count = state.Unreported = 0;
        state.IsClaimed = false;
        return state;
    }
}
