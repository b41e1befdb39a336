/*
 * Holds the text field for a group's name and leaves resetting, saving and leaving to the
 * callbacks from Setup. Confirming awaits the save, while going back only calls onClose, whose
 * owner decides whether the layer closes.
 */
namespace Varnel.Ostrel.Dressup;

/// <summary>Edits the name of a group of outfits or rooms. It closes itself only when the name has been saved.</summary>
[Screen(SubLayerType.CoordGroupRename, LayerType.Middle, LayerStyle.Sheet)]
public sealed class CoordGroupRenameLayer : AbstractSubLayer
{
    [FromTemplate] Q7InputField input = null!;
    [FromTemplate] TranslateRichText countText = null!;
    [FromTemplate] Q7Button resetButton = null!, confirmButton = null!;
    [FromTemplate] int maxInputLength = 12;

    Action? onReset, onClose;
    Func<string, Task<bool>>? save;

    public string EditingGroupName => input.Text;

    public void Setup(string defaultText, Action onReset, Func<string, Task<bool>> save, Action onClose)
    {
        this.onReset = onReset;
        this.save = save;
        this.onClose = onClose;
        SetInputText(defaultText);
    }

    /// <summary>
    /// Setup and the reset both come through here, so the confirm button also follows text that the
    /// player didn't type.
    /// </summary>
    public void SetInputText(string text)
    {
        input.Text = text;
        CheckCanConfirm();
    }

    protected override void OnCreate()
    {
        _ = new InputDataSet(input, countText, maxInputLength);
        input.Ended.Subscribe(_ => CheckCanConfirm()).AddTo(this);
        resetButton.Clicked.Subscribe(_ => onReset?.Invoke()).AddTo(this);
        confirmButton.Clicked.SubscribeFlow(SaveAsync).AddTo(this);
    }

    protected override void OnBack(BackReason reason)
    {
        if (IsStill) onClose?.Invoke();
    }

    async Task SaveAsync()
    {
        // Setup must have run before the first tap, as save is null until then.
        if (await save!(input.Text)) Close();
    }

    /// <summary>
    /// With a limit of 12, names of 1 to 12 characters pass, but not ones of blanks alone. Length
    /// counts UTF-16 units, so an emoji made of a surrogate pair takes two.
    /// </summary>
    void CheckCanConfirm() => confirmButton.Interactable = !string.IsNullOrWhiteSpace(input.Text) && input.Text.Length <= maxInputLength;
}
