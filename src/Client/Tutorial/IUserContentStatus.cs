namespace Varnel.Ostrel.Tutorial;

using Varnel.Ostrel.Proto;

/// <summary>Which features are open for the player.</summary>
public interface IUserContentStatus
{
    /// <summary>The photos of each day.</summary>
    bool IsReleasePhoto { get; }

    bool IsOpenProfile(out int releaseLevel);
    bool IsOpenQuest(out int releaseLevel);
    bool IsOpenMemories();
    bool IsOpenNote(out int releaseLevel);
    bool IsOpenSpecialGacha(out int releaseLevel);
    bool IsOpenSharingFruit();

    /// <summary>The missions from a level of their chain on each keep a feature closed.</summary>
    /// <param name="status">How many missions of the chain are open or done.</param>
    void SetupRemainQuenletMasterList(string quenletMasterGroup, int status);

    /// <summary>Whether no mission keeps the feature of a task closed.</summary>
    bool IsReleaseQuenletMasterProgress(QuestTask task);

    /// <summary>A cleared mission opens the next one's feature.</summary>
    void QuenletMasterQuestStep(string questId);
}
