namespace Varnel.Ostrel.Events;

/// <summary>The chain of missions that opens the game's features one by one.</summary>
public static class QuestDefine
{
    public const string QUEST_ID_Q7_MASTER = "mission:TUTORIAL_";
    public const string CURRENT_TUTORIAL_MISSION_GROUP = "MISSION_TUTORIAL_V3";

    public static bool IsQuestQ7Master(string questId) => questId.StartsWith(QUEST_ID_Q7_MASTER, StringComparison.Ordinal);

    /// <summary>The ids of the chain's first version end in a single digit.</summary>
    public static bool IsFirstChain(string questId) =>
        IsQuestQ7Master(questId) && questId[QUEST_ID_Q7_MASTER.Length..] is [>= '0' and <= '9'];
}
