/*
 * Shows one hidden word and hands it to the callback when its button is tapped, which the list
 * passes on as OptionSubject.
 */
namespace Varnel.Ostrel.Noteboard;

/// <summary>The row of one hidden word.</summary>
public sealed class PeloraNoteNgWordItemLayout : Component
{
    [FromTemplate] Label wordText = null!;
    [FromTemplate] Q7Button optionButton = null!;

    public void Setup(string word, Action<string> onOption)
    {
        wordText.Text = word;
        optionButton.Clicked.Subscribe(_ => onOption(word)).AddTo(this);
    }
}
