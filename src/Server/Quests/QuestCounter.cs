/*
 * Turns counted tasks into quest progress. Counted picks the running quests that ask for the task
 * and advances them; Moved then deals with reports, badges and tour points. Gained feeds the same
 * path by counting a task when an item is new to the player. A cleared daily quest is itself
 * counted as a task, which leads back into Counted.
 */
namespace Varnel.Ostrel.Server.Quests;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Server.Events;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;

/// <summary>Moves the running quests on by what the player does.</summary>
sealed class QuestCounter : ITaskListener, IGoodsKind
{
    /// <summary>Tasks of special quests that ask for the same as an ordinary one.</summary>
    static readonly Dictionary<QuestTask, QuestTask> twins = new()
    {
        [QuestTask.SpWatering] = QuestTask.Watering,
        [QuestTask.SpHarvest] = QuestTask.Harvest,
        [QuestTask.SpGachaPlay] = QuestTask.Gacha,
        [QuestTask.SpGachaPlayAny] = QuestTask.Gacha,
        [QuestTask.SpMatchingDressUp] = QuestTask.MatchingDressup,
        [QuestTask.SpPeloranotePost] = QuestTask.PeloranotePost,
        [QuestTask.SpGiftSend] = QuestTask.GiftSend,
        [QuestTask.SpWishlistRegister] = QuestTask.WishlistRegister,
        [QuestTask.SpOwnBadge] = QuestTask.OwnBadge,
    };

    /// <summary>
    /// Items of other categories count for no collection.
    /// </summary>
    static readonly Dictionary<ItemCategory, QuestTask> collections = new()
    {
        [ItemCategory.Fashion] = QuestTask.ItemCountFashion,
        [ItemCategory.Pot] = QuestTask.ItemCountPot,
        [ItemCategory.Badge] = QuestTask.ItemCountBadge,
    };

    static readonly Dictionary<QuestCategory, NoticeKey> clearBadges = new()
    {
        [QuestCategory.Daily] = NoticeKey.QuestClear,
        [QuestCategory.Mission] = NoticeKey.MissionClear,
        [QuestCategory.Special] = NoticeKey.QuestSpecialClear,
    };

    public void Counted(Call call, QuestTask task, int amount, IReadOnlyList<string> details)
    {
        // Neighbours have no quests. The look through all sets, running or not, spares the work
        // below for tasks that no quest asks for.
        if (Neighbours.IsOne(call, call.Me) || !call.Content.All<QuestSet>().Any(set => set.Quests.Any(AsksForIt))) return;

        var countsDays = QuestBoard.CountsDays(call) || QuestBoard.CountsAtOnce(call, task);
        // The list is complete before the loop, because advancing a quest edits the states that
        // Running reads, and Moved may count another task meanwhile.
        foreach (var quest in QuestBoard.Running(call).Where(quest => AsksForIt(quest.Master)).ToList())
        {
            // Only daily quests wait for the first look; missions and special quests move on
            // regardless.
            if (quest.Master.Category == QuestCategory.Daily && !countsDays) continue;
            if (quest.Advance(amount) is > 0 and var gain) Moved(call, quest, gain);
        }

        // A quest for SpWatering is looked up as Watering, so it moves when Watering is counted. A
        // quest with a TaskDetail also needs it among the details.
        bool AsksForIt(QuestMasterItem quest) =>
            twins.GetValueOrDefault(quest.Task, quest.Task) == task && (quest.TaskDetail == "" || details.Contains(quest.TaskDetail));
    }

    public void Gained(Call call, ClientItemMst item, int count)
    {
        var owned = call.Get<OwnedItem>(call.Me, item.Id);
        // The stock must be just what was gained now. Two pieces of a new item give 2 and 2; one
        // more at the same moment gives 3 against 1 and isn't a first.
        var isFirst = owned.CreatedAt == call.Now && owned.Stock == count;
        if (isFirst && !Neighbours.IsOne(call, call.Me) && collections.TryGetValue(item.Category, out var task)) call.Count(task);
    }

    static void Moved(Call call, PlayerQuest quest, int gain)
    {
        var master = quest.Master;
        // Read after Advance, so it tells whether this very gain filled the quest. A full quest
        // gains nothing more, so a run of a daily or special quest is cleared here just once.
        var isCleared = quest.Status == QuestStatus.Clear;
        if (QuestBoard.IsOpen(call))
        {
            // A client shows one toast of each report and prefers missions, whose every step would hide the day's quests.
            if (isCleared || master.Category != QuestCategory.Mission) quest.ReportLater(gain);
            if (isCleared && clearBadges.TryGetValue(master.Category, out var badge)) call.Notify(call.Me, badge, quest.Period.End);
        }
        if (isCleared && master.Category == QuestCategory.Special)
            Tour.Current(call)?.Earn(BivarsTourObtainExpRouteType.ObtainTypeSpecialQuest);
        // Clearing a QuestClear quest must not count as QuestClear again; this stop ends the
        // recursion after one round. Level doesn't matter here: tour points and the count also
        // come while the board is closed.
        if (!isCleared || master is not { Category: QuestCategory.Daily, Task: not QuestTask.QuestClear }) return;

        Tour.Current(call)?.Earn(BivarsTourObtainExpRouteType.ObtainTypeDailyQuest);
        call.Count(QuestTask.QuestClear);
    }
}
