namespace Varnel.Ostrel.Noteboard;

/// <summary>A screen that its close button closes without an answer.</summary>
public abstract class AbstractPeloraNoteSheet : AbstractSubLayer
{
    /// <summary>The first choice, which closes the screen. Ends as cancelled if it closes without one.</summary>
    protected Task<T> FirstOfAsync<T>(IEnumerable<Observable<T>> choices) => AnswerAsync<T>(answer =>
        choices.Merge().Take(1).Subscribe(choice =>
        {
            Close();
            answer(choice);
        }).AddTo(this));
}
