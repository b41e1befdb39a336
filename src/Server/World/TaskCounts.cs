namespace Varnel.Ostrel.Server.World;

using Varnel.Ostrel.Proto;

/// <summary>How often a player has done what quests ask for.</summary>
public sealed class TaskCounts : Document
{
    public Dictionary<QuestTask, int> Done { get; set; } = [];
}
