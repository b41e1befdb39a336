namespace Varnel.Ostrel.Fleamarket;

using Varnel.Ostrel.Friends;

/// <summary>Edits the store's title, which can't be blank, or its message.</summary>
[Screen(SubLayerType.FleaMarketRenameLayer, LayerType.Middle, LayerStyle.Sheet)]
public sealed class FleaMarketRenameLayer : AbstractFleaMarketSheet
{
    [FromTemplate] ProfileTextField textField = null!;
    [FromTemplate] Node[] titleHints = [], storeMessageHints = [];
    [FromTemplate] Q7Button resetButton = null!, confirmButton = null!;

    /// <summary>Ends as cancelled if the player goes back.</summary>
    public Task<string> EditAsync(string text, string resetText, bool isTitle)
    {
        foreach (var hint in titleHints) hint.Active = isTitle;
        foreach (var hint in storeMessageHints) hint.Active = !isTitle;
        textField.Changed.Subscribe(_ => Check()).AddTo(this);
        resetButton.Clicked.Subscribe(_ => SetInputText(resetText)).AddTo(this);
        SetInputText(text);
        return Choosing(confirmButton).Select(_ => textField.Text).FirstAsync(Gone);

        void SetInputText(string shown)
        {
            textField.Text = shown;
            Check();
        }

        void Check() => confirmButton.Interactable = textField.IsValid && !(isTitle && string.IsNullOrWhiteSpace(textField.Text));
    }
}
