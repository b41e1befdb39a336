/*
 * Decides which features are open to the player, by level, time since the tutorial, finished
 * flags, owned items or missions. Mission gates rest on a list of remaining tasks:
 * SetupRemainQuenletMasterList fills it in mission order, and QuenletMasterQuestStep takes tasks
 * off its front. A task not in the list counts as released.
 */
namespace Varnel.Ostrel.Tutorial;

using Varnel.Ostrel.Events;
using Varnel.Ostrel.Proto;

partial class UserTutorialModel
{
    const int PhotoTutorialInterval = 30, PhotoLevel = 10, FruitToShare = 2;

    /// <summary>The tasks of missions still ahead, each of which keeps its feature closed.</summary>
    readonly List<QuestTask> quenletMasterRemainTasks = [];

    /// <summary>A tutorial that ended in the future did so before the clock was set back.</summary>
    public bool IsReleasePhoto =>
        userLevel.Level >= PhotoLevel || (TimeUtility.CurrentUtc - ClearTutorialTime)?.TotalMinutes is < 0 or >= PhotoTutorialInterval;

    /// <summary>
    /// Null if the stored ticks are zero, negative or too large for a DateTime, whose constructor
    /// would throw. Photos then open by level alone.
    /// </summary>
    DateTime? ClearTutorialTime =>
        localData.GetLong(LocalSaveKey.TutorialClearTime) is > 0 and var ticks && ticks <= DateTime.MaxValue.Ticks
            ? new DateTime(ticks, DateTimeKind.Utc)
            : null;

    /// <summary>
    /// The level is handed out even on refusal: a player at 3 with UnlockLevel 5 gets false and 5.
    /// </summary>
    public bool IsOpenProfile(out int releaseLevel) => HasLevel(settingMaster.Profile?.UnlockLevel, out releaseLevel);

    public bool IsOpenQuest(out int releaseLevel) => HasLevel(settingMaster.Quest?.OpenLevel, out releaseLevel);

    public bool IsOpenMemories() => IsCompleted(TutorialFlag.ReleaseMemoriesPhoto);

    public bool IsOpenNote(out int releaseLevel) =>
        HasLevel(settingMaster.Note?.UnlockLevel, out releaseLevel) || InstallVersion < TutorialVersion._137;

    public bool IsOpenSpecialGacha(out int releaseLevel) => HasLevel(settingMaster.SpecialGacha?.UnlockLevel, out releaseLevel);

    /// <summary>
    /// One tree must meet both conditions; a badge of one and two fruits of another don't count.
    /// </summary>
    public bool IsOpenSharingFruit() => treeMaster.Settings.Any(
        tree => userItem.HavingCount(tree.BadgeId) > 0 && userItem.HavingCount(tree.FruitId) >= FruitToShare);

    public void SetupRemainQuenletMasterList(string quenletMasterGroup, int status)
    {
        quenletMasterRemainTasks.Clear();
        var count = questMaster.GetCountQuenletMasterQuest(quenletMasterGroup);
        // With status 3 and a count of 5, the tasks of missions 4 and 5 remain.
        for (var level = status + 1; level <= count; level++)
            if (questMaster.GetOrDefault(questMaster.GetQuenletMasterMissionId(quenletMasterGroup, level)) is { } mission
                && !quenletMasterRemainTasks.Contains(mission.Task)) quenletMasterRemainTasks.Add(mission.Task);
    }

    public bool IsReleaseQuenletMasterProgress(QuestTask task) => !quenletMasterRemainTasks.Contains(task);

    public void QuenletMasterQuestStep(string questId)
    {
        if (!QuestDefine.IsQuestQ7Master(questId)) return;

        // The profile opens together with what follows it.
        if (quenletMasterRemainTasks.FirstOrDefault() == QuestTask.ProfileUpdate) quenletMasterRemainTasks.RemoveAt(0);
        // With ProfileUpdate in front, one call removes two entries; the count check covers a list
        // that held nothing else.
        if (quenletMasterRemainTasks.Count > 0) quenletMasterRemainTasks.RemoveAt(0);
    }

    void SetClearTutorialTime(DateTime time) => localData.SetLong(LocalSaveKey.TutorialClearTime, time.Ticks);

    /// <summary>Before the settings are known, nothing is open.</summary>
    bool HasLevel(int? level, out int releaseLevel) => userLevel.Level >= (releaseLevel = level ?? int.MaxValue);
}
