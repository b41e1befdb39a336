namespace Varnel.Ostrel.Server.Quests;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.World;

/// <summary>The chain of missions that opens the game's features to the acting player, one by one.</summary>
public static class FirstMissions
{
    public const string Group = "MISSION_TUTORIAL_V3";

    /// <summary>The level of the mission in progress, whose own feature is open already; one past the last when all are claimed.</summary>
    public static int Level(Call call) => Steps(call).Count(step => step.IsClaimed) + 1;

    /// <summary>Whether no mission ahead keeps the feature of this task closed.</summary>
    public static bool HaveOpened(Call call, QuestTask task) => Steps(call).Skip(Level(call)).All(step => step.Master.Task != task);

    /// <summary>Counts all as claimed, without their rewards.</summary>
    public static void Skip(Call call)
    {
        foreach (var step in Steps(call)) step.MarkClaimed();
    }

    static IEnumerable<PlayerQuest> Steps(Call call) =>
        from set in call.Content.All<QuestSet>()
        from quest in set.Quests
        where quest.Group == Group
        select new PlayerQuest(call, set, quest, Period.Always);
}
