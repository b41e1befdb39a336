namespace Varnel.Ostrel.Server.World;

using Varnel.Ostrel.Proto;

/// <summary>How often a player has done what quests ask for: in all, and on the last day on which they did anything.</summary>
public sealed class TaskCounts : Document
{
    public Dictionary<QuestTask, int> Done { get; set; } = [];
    public Dictionary<QuestTask, int> DoneThatDay { get; set; } = [];
    public DateOnly Day { get; set; }

    public int Ever(QuestTask task) => Done.GetValueOrDefault(task);

    public int On(DateOnly day, QuestTask task) => day == Day ? DoneThatDay.GetValueOrDefault(task) : 0;

    internal void Add(DateOnly day, QuestTask task, int amount)
    {
        if (day != Day) DoneThatDay.Clear();
        Day = day;
        Done[task] = Ever(task) + amount;
        DoneThatDay[task] = On(day, task) + amount;
    }
}
