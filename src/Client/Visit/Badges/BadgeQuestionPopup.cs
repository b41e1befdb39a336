namespace Varnel.Ostrel.Visit;

/// <summary>A question that only its two buttons answer; the back key does nothing.</summary>
public abstract class BadgeQuestionPopup : AbstractSubLayer
{
    [FromTemplate] Q7Button yesButton = null!;
    [FromTemplate] Q7Button noButton = null!;

    protected Task<bool> WaitForAnswerAsync() => FirstTapAsync((yesButton, true), (noButton, false));

    protected override void OnBack(BackReason reason) { }
}
