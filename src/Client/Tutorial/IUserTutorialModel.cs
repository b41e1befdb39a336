namespace Varnel.Ostrel.Tutorial;

using Varnel.Ostrel.Proto;

/// <summary>Which guides the player has seen. The server keeps their flags.</summary>
public interface IUserTutorialModel : IUserContentStatus
{
    /// <summary>The first guidance is over.</summary>
    bool Completed { get; }
    TutorialStep Step { get; }

    bool IsCompleted(TutorialFlag flag);
    bool CanStarted(TutorialFlag flag);

    Task LoadFlagAsync();

    /// <summary>Loads them at the login.</summary>
    Task LoadFlagForInitAsync();

    /// <summary>Loads only after news from the server.</summary>
    Task LoadFlagIsDirtyAsync();

    /// <summary>False when the server didn't take it.</summary>
    Task<bool> UpdateStepAsync(TutorialStep step);

    /// <summary>For later guides. Flags of the first guidance are set by its steps.</summary>
    Task<bool> UpdateFlagAsync(TutorialFlag flag);

    /// <summary>Whether something nice has just happened, after which to ask for a review.</summary>
    bool TryGetEnableReviewCondition(out ReviewCondition condition);
    void ResetReviewConditions();
    Task<Empty?> ReportReviewActionAsync(ReviewAction action, ReviewCondition condition);
}
