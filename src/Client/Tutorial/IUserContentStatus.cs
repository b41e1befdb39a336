namespace Varnel.Ostrel.Tutorial;

using Varnel.Ostrel.Proto;

/// <summary>Which features are open for the player.</summary>
public interface IUserContentStatus
{
    /// <summary>How long until the photos open by themselves.</summary>
    int MinutesToPhoto { get; }

    bool IsOpenProfile(out int releaseLevel);
    bool IsOpenQuest(out int releaseLevel);

    /// <summary>The photos of each day, and the albums.</summary>
    bool IsOpenMemories();

    bool IsOpenNote(out int releaseLevel);
    bool IsOpenSpecialGacha(out int releaseLevel);
    bool IsOpenSharingFruit();

    /// <summary>The missions from a level of their chain on each keep a feature closed.</summary>
    /// <param name="status">How many missions of the chain are open or done.</param>
    void SetupRemainQuenletMasterList(string quenletMasterGroup, int status);

    /// <summary>Whether no mission keeps the feature of a task closed.</summary>
    bool IsReleaseQuenletMasterProgress(QuestTask task);

    /// <summary>The title of the mission that opens the feature of a task.</summary>
    string GetOpeningMission(QuestTask task);

    /// <summary>A cleared mission opens the next one's feature.</summary>
    void QuenletMasterQuestStep(string questId);
}
