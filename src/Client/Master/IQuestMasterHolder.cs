namespace Varnel.Ostrel.Master;

using Varnel.Ostrel.Proto.Master;

public interface IQuestMasterHolder
{
    QuestMasterItem? GetOrDefault(string questId);

    /// <summary>How many steps a chain of missions has.</summary>
    int GetCountQuenletMasterQuest(string group);

    /// <summary>The mission at one step of a chain; empty when there is none.</summary>
    string GetQuenletMasterMissionId(string group, int level);

    bool IsExistSpecialQuest();
}
