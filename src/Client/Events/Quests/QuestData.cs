/*
 * Joins a quest's master data with the player's progress and derives what a row needs from the
 * two. CreateSource turns a server reply into the sorted rows, and each row settles its hint type
 * once, at construction, through GetHintButtonType. The gauge and the id are read from the
 * progress at each access instead.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>A row of the quest list: a quest with the player's progress, or the banner of the native SDK, which has empty ones.</summary>
public sealed class QuestData(QuestMasterItem master, QuestProgress progress)
{
    /// <summary>
    /// A task listed here settles the hint before its key is looked at, so Care gives None even if
    /// its hint key would match a row of HintsByKey.
    /// </summary>
    static readonly Dictionary<QuestTask, QuestHintButtonType> HintsByTask = new()
    {
        [QuestTask.Dressup] = QuestHintButtonType.Dressup,
        [QuestTask.MatchingDressup] = QuestHintButtonType.Dressup,
        [QuestTask.DressupWithRecentlyItem] = QuestHintButtonType.Dressup,
        [QuestTask.DressupWithColorItem] = QuestHintButtonType.Dressup,
        [QuestTask.PotLayout] = QuestHintButtonType.PotLayout,
        [QuestTask.PotLayoutWithRecentlyItem] = QuestHintButtonType.PotLayout,
        [QuestTask.PotLayoutWithColorItem] = QuestHintButtonType.PotLayout,
        [QuestTask.Care] = QuestHintButtonType.None,
        [QuestTask.Watering] = QuestHintButtonType.ReturnVisit,
        [QuestTask.Harvest] = QuestHintButtonType.PeloraNote,
        [QuestTask.VisitHarvest] = QuestHintButtonType.PeloraNoteWithSearchText,
        [QuestTask.RandomVisitWatering] = QuestHintButtonType.RandomVisit,
        [QuestTask.LikeFruitsHarvest] = QuestHintButtonType.FriendVisit,
    };

    /// <summary>By how a hint key begins.</summary>
    static readonly (string Words, QuestHintButtonType Hint)[] HintsByKey =
    [
        ("SP_BRAND_STORE:COUNT:", QuestHintButtonType.Shop),
        ("SP_STORE:STORE_ID:COUNT:", QuestHintButtonType.Shop),
        ("SP_GACHA_PLAY:COUNT:", QuestHintButtonType.Gacha),
        ("SP_GACHA_PLAY:GACHA_ID:COUNT:", QuestHintButtonType.Gacha),
        ("SP_GACHA_PLAY_ANY:COUNT:", QuestHintButtonType.Gacha),
        ("SP_REPRODUCT_GACHA_PLAY_ANY:COUNT:", QuestHintButtonType.Reproduct),
        ("SP_WATERING:COUNT:", QuestHintButtonType.ReturnVisit),
        ("SP_HARVEST:COUNT:", QuestHintButtonType.FriendVisit),
        ("SP_HARVEST:ITEM_ID:COUNT:", QuestHintButtonType.PeloraNoteWithSearchText),
        ("SP_OWN_BADGE:YEARMONTH:COUNT:", QuestHintButtonType.FruitCollection),
        ("SP_GIFT_SEND:COUNT:", QuestHintButtonType.Present),
        ("SP_GIFT_SEND:ITEM_CATEGORY:COUNT:", QuestHintButtonType.Present),
        ("SP_PHOTO_ALBUM:MEMORIES_TAG_OFFICIAL:COUNT:", QuestHintButtonType.RandomVisit),
    ];

    public QuestMasterItem Master => master;
    public QuestProgress Progress => progress;
    public QuestHintButtonType HintButtonType { get; } = GetHintButtonType(master.Task, master.HintKey);

    public bool IsVesk { get; private init; }
    public string VeskBannerUrl { get; private init; } = "";

    public string QuestId => progress.QuestId;
    /// <summary>
    /// The divisor is at least 1, so a TaskCount of 0 doesn't divide by zero. The result isn't
    /// capped: 7 of 5 gives 1.4.
    /// </summary>
    public float GaugeValue => (float)progress.Progress / Math.Max(master.TaskCount, 1);
    public string GaugeText => $"{progress.Progress}/{master.TaskCount}";

    /// <summary>One of the missions that open the game's features.</summary>
    public bool IsQ7Master => master.Category == QuestCategory.Mission && QuestDefine.IsQuestQ7Master(QuestId);

    /// <summary>
    /// The added colon lets a key match that ends right after its last word: "SP_GACHA_PLAY:COUNT"
    /// becomes "SP_GACHA_PLAY:COUNT:". If no row matches, Array.Find returns a default tuple, whose
    /// Hint is the enum's zero value, so None must stay the first member of QuestHintButtonType.
    /// </summary>
    public static QuestHintButtonType GetHintButtonType(QuestTask task, string hintKey) => HintsByTask.TryGetValue(task, out var hint)
        ? hint
        : Array.Find(HintsByKey, row => $"{hintKey}:".StartsWith(row.Words, StringComparison.Ordinal)).Hint;

    /// <summary>The rows of a reply, in the masters' order; among equals, rewards that wait come first. Unknown quests are left out.</summary>
    public static List<QuestData> CreateSource(QuestProgressList reply, IQuestMasterHolder masters, bool allowsBanner)
    {
        // False sorts before true, so at an equal Order the entries with status Clear lead. Each
        // row gets its own copy of the master, since the entry's extra rewards would otherwise be
        // added to the object that the holder hands out to everyone.
        List<QuestData> rows =
        [
            .. from entry in reply.Progress
            let known = masters.GetOrDefault(entry.QuestId)
            where known != null
            orderby known.Order, entry.Status != QuestStatus.Clear
            select new QuestData(new(known) { Rewards = { entry.ExtraRewards } }, entry),
        ];
        // The banner is added after the sort and so comes last. Its master and progress are empty;
        // IsVesk is what tells it from a quest.
        if (allowsBanner && reply.VeskOn) rows.Add(new(new(), new()) { IsVesk = true, VeskBannerUrl = reply.VeskBannerUrl });
        return rows;
    }
}
