namespace Varnel.Ostrel.Visit;

/// <summary>A question that only its two buttons answer; the back key does nothing.</summary>
public abstract class BadgeQuestionPopup : AbstractSubLayer
{
    [FromTemplate] Q7Button yesButton = null!;
    [FromTemplate] Q7Button noButton = null!;

    /// <summary>Closes with the answer. Ends as cancelled if the popup is removed without one.</summary>
    protected async Task<bool> WaitForAnswerAsync()
    {
        var yes = await yesButton.Clicked.Select(_ => true).Merge(noButton.Clicked.Select(_ => false)).FirstAsync(Gone);
        Close();
        return yes;
    }

    protected override void OnBack(BackReason reason) { }
}
