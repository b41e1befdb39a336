namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

public interface IQuestToastCreator
{
    /// <summary>Of one batch only the last quest's toast is shown.</summary>
    void AddQuestToast(IEnumerable<(QuestMasterItem Master, QuestProgress Progress)> quests);
}
