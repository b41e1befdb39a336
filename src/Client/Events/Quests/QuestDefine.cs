namespace Varnel.Ostrel.Events;

/// <summary>The chain of missions that opens the game's features one by one.</summary>
public static class QuestDefine
{
    public const string QUEST_ID_Q7_MASTER = "mission:TUTORIAL_";
    public const string CURRENT_TUTORIAL_MISSION_GROUP = "MISSION_TUTORIAL_V3";

    public static bool IsQuestQ7Master(string questId) => questId.StartsWith(QUEST_ID_Q7_MASTER, StringComparison.Ordinal);
}
