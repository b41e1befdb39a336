namespace Varnel.Ostrel.Tutorial;

using Varnel.Ostrel.Events;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

partial class UserTutorialModel
{
    /// <summary>The photos open at this level, or so many minutes after the first guidance.</summary>
    public const int PhotoLevel = 10, PhotoTutorialInterval = 30;

    const int FruitToShare = 2;

    /// <summary>The tasks of missions still ahead, each of which keeps its feature closed.</summary>
    readonly List<QuestTask> quenletMasterRemainTasks = [];

    /// <summary>The titles of the missions that open the features of these tasks.</summary>
    readonly Dictionary<QuestTask, string> openers = [];

    /// <summary>A tutorial that ended in the future did so before the clock was set back.</summary>
    public int MinutesToPhoto => (TimeUtility.CurrentUtc - ClearTutorialTime)?.TotalMinutes switch
    {
        null => PhotoTutorialInterval,
        < 0 or >= PhotoTutorialInterval => 0,
        { } passed => (int)Math.Ceiling(PhotoTutorialInterval - passed),
    };

    DateTime? ClearTutorialTime =>
        localData.GetLong(LocalSaveKey.TutorialClearTime) is > 0 and var ticks && ticks <= DateTime.MaxValue.Ticks
            ? new DateTime(ticks, DateTimeKind.Utc)
            : null;

    public bool IsOpenProfile(out int releaseLevel) => HasLevel(settingMaster.Profile?.UnlockLevel, out releaseLevel);

    public bool IsOpenQuest(out int releaseLevel) => HasLevel(settingMaster.Quest?.OpenLevel, out releaseLevel);

    public bool IsOpenMemories() => IsCompleted(TutorialFlag.ReleaseMemoriesPhoto) || userLevel.Level >= PhotoLevel || MinutesToPhoto == 0;

    public bool IsOpenNote(out int releaseLevel) =>
        HasLevel(settingMaster.Note?.UnlockLevel, out releaseLevel) || InstallVersion < TutorialVersion._137;

    public bool IsOpenSpecialGacha(out int releaseLevel) => HasLevel(settingMaster.SpecialGacha?.UnlockLevel, out releaseLevel);

    /// <summary>Needs no badge yet: the avatars set out before there can be one, and their first return is to be explained.</summary>
    public bool IsOpenSharingFruit() => treeMaster.Settings.Any(tree => userItem.HavingCount(tree.FruitId) >= FruitToShare);

    public void SetupRemainQuenletMasterList(string quenletMasterGroup, int status)
    {
        quenletMasterRemainTasks.Clear();
        var count = questMaster.GetCountQuenletMasterQuest(quenletMasterGroup);
        for (var level = status + 1; level <= count; level++)
        {
            if (Mission(level) is not { } mission || quenletMasterRemainTasks.Contains(mission.Task)) continue;

            quenletMasterRemainTasks.Add(mission.Task);
            openers[mission.Task] = Mission(level - 1)?.Title ?? "";
        }

        QuestMasterItem? Mission(int level) => questMaster.GetOrDefault(questMaster.GetQuenletMasterMissionId(quenletMasterGroup, level));
    }

    public string GetOpeningMission(QuestTask task) => openers.GetValueOrDefault(task, "");

    public bool IsReleaseQuenletMasterProgress(QuestTask task) => !quenletMasterRemainTasks.Contains(task);

    public void QuenletMasterQuestStep(string questId)
    {
        if (!QuestDefine.IsQuestQ7Master(questId)) return;

        // The profile opens together with what follows it.
        if (quenletMasterRemainTasks.FirstOrDefault() == QuestTask.ProfileUpdate) quenletMasterRemainTasks.RemoveAt(0);
        if (quenletMasterRemainTasks.Count > 0) quenletMasterRemainTasks.RemoveAt(0);
    }

    void SetClearTutorialTime(DateTime time) => localData.SetLong(LocalSaveKey.TutorialClearTime, time.Ticks);

    /// <summary>Before the settings are known, nothing is open.</summary>
    bool HasLevel(int? level, out int releaseLevel) => userLevel.Level >= (releaseLevel = level ?? int.MaxValue);
}
