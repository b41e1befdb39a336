namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Proto.PeloraNote;

/// <summary>The player's hidden words, below the field that adds one.</summary>
[Screen(SubLayerType.PeloraNoteNgWordLayer, LayerType.Middle, LayerStyle.Page)]
public sealed class PeloraNoteNgWordLayer : AbstractPeloraNoteNgWordLayer
{
    [FromTemplate] PeloraNoteNgWordItemLayout itemTemplate = null!;
    [FromTemplate] Label countText = null!;
    [FromTemplate] Node empty = null!;

    readonly Signal<string> option = new();

    /// <summary>The word whose menu is wanted.</summary>
    public Observable<string> OptionSubject => option;

    public NgWordSettingReply CurrentSetting { get; private set; } = new();

    public void Setup(NgWordSettingReply setting, string defaultWord)
    {
        Show(setting);
        SetupInput(defaultWord, setting.MaxNgWordLength);
    }

    /// <summary>Shows the words after a change, and empties the field.</summary>
    public void Show(NgWordSettingReply setting)
    {
        CurrentSetting = setting;
        Word.Value = "";
        countText.Text = $"{setting.NgWordList.Count} / {setting.MaxNumberOfNgWords}";
        empty.Active = setting.NgWordList.Count == 0;
        foreach (var (row, word) in itemTemplate.Repeat(setting.NgWordList)) row.Setup(word, option.Raise);
    }
}
