/*
 * Edits one hidden word, with its former text shown beside the field; the handler sends the change
 * and closes the page.
 */
namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Proto.PeloraNote;

/// <summary>Changes one hidden word.</summary>
[Screen(SubLayerType.PeloraNoteNgWordEditLayer, LayerType.Middle, LayerStyle.Page)]
public sealed class PeloraNoteNgWordEditLayer : AbstractPeloraNoteNgWordLayer
{
    [FromTemplate] Label prevWordText = null!;

    public void Setup(NgWordSettingReply setting, string prevWord)
    {
        // Unchanged is set before SetupInput, whose check then finds no change and keeps the
        // register button off.
        prevWordText.Text = Unchanged = prevWord;
        SetupInput(prevWord, setting.MaxNgWordLength);
    }
}
