namespace Varnel.Ostrel.Fleamarket;

using Varnel.Ostrel.Friends;

/// <summary>Edits the store's title, which can't be blank, or its message.</summary>
[Screen(SubLayerType.FleaMarketRenameLayer, LayerType.Middle, LayerStyle.Sheet)]
public sealed class FleaMarketRenameLayer : AbstractFleaMarketSheet
{
    [FromTemplate] ProfileTextField textField = null!;
    [FromTemplate] Node[] titleHints = [], storeMessageHints = [];
    [FromTemplate] Q7Button resetButton = null!, confirmButton = null!;

    /// <param name="save">False keeps the sheet open, with what was typed.</param>
    public void Setup(string text, string resetText, bool isTitle, Func<string, Task<bool>> save)
    {
        string? saved = text;
        foreach (var hint in titleHints) hint.Active = isTitle;
        foreach (var hint in storeMessageHints) hint.Active = !isTitle;
        textField.Ended.Subscribe(_ => Check()).AddTo(this);
        resetButton.Clicked.Subscribe(_ => SetInputText(resetText)).AddTo(this);
        confirmButton.Clicked.SubscribeFlow(SaveAsync).AddTo(this);
        SetInputText(text);

        void SetInputText(string shown)
        {
            textField.Text = shown;
            Check();
        }

        async Task SaveAsync()
        {
            if (textField.Text == saved || await save(textField.Text)) Close();
            else saved = null; // Only the reply may have been lost.
        }

        void Check() => confirmButton.Interactable = textField.IsValid && !(isTitle && string.IsNullOrWhiteSpace(textField.Text));
    }
}
