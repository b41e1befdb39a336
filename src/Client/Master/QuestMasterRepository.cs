/*
 * Holds the quests by id in the server's order and answers questions about groups, levels and
 * special quests. Each load replaces the whole table.
 */
namespace Varnel.Ostrel.Master;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

public sealed class QuestMasterRepository : IMasterRepository<QuestMstReply>, IQuestMasterHolder
{
    readonly OrderedDictionary<string, QuestMasterItem> questMaster = [];

    public void UpdateMaster(QuestMstReply reply, long currentTime)
    {
        Clear();
        foreach (var quest in reply.Items) questMaster[quest.Id] = quest;
    }

    public void Clear() => questMaster.Clear();

    public QuestMasterItem? GetOrDefault(string questId) => questMaster.GetValueOrDefault(questId);

    public int GetCountQuenletMasterQuest(string group) => questMaster.Values.Count(quest => quest.Group == group);

    /// <summary>
    /// The first match in the server's order, or an empty string if there is none.
    /// </summary>
    public string GetQuenletMasterMissionId(string group, int level) =>
        questMaster.Values.FirstOrDefault(quest => quest.Group == group && quest.Level == level)?.Id ?? "";

    public bool IsExistSpecialQuest()
    {
        var specials = questMaster.Values.Where(quest => quest.Category == QuestCategory.Special).ToList();
        if (specials.Count == 0) return false;

        var now = TimeUtility.GetCurrentUnixTimestampMillis();
        // The start belongs to the period and the end doesn't: a quest from 100 to 200 runs at 199
        // but not at 200.
        return specials.Exists(quest => quest.StartAt <= now && now < quest.EndAt);
    }
}
