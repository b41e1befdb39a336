namespace Varnel.Ostrel.Dressup;

/// <summary>Edits the name of a group of outfits or rooms. It closes itself only when the name is confirmed.</summary>
[Screen(SubLayerType.CoordGroupRename, LayerType.Middle, LayerStyle.Sheet)]
public sealed class CoordGroupRenameLayer : AbstractSubLayer
{
    [FromTemplate] Q7InputField input = null!;
    [FromTemplate] TranslateRichText countText = null!;
    [FromTemplate] Q7Button resetButton = null!, confirmButton = null!, backButton = null!;
    [FromTemplate] int maxInputLength = 12;

    Action? onReset, onClose;
    Action<string>? onConfirm;

    public string EditingGroupName => input.Text;

    public void Setup(string defaultText, Action onReset, Action<string> onConfirm, Action onClose)
    {
        this.onReset = onReset;
        this.onConfirm = onConfirm;
        this.onClose = onClose;
        SetInputText(defaultText);
    }

    public void SetInputText(string text)
    {
        input.Text = text;
        CheckCanConfirm();
    }

    protected override void OnCreate()
    {
        _ = new InputDataSet(input, countText, maxInputLength);
        input.Changed.Merge(input.Ended).Subscribe(_ => CheckCanConfirm()).AddTo(this);
        backButton.Clicked.Subscribe(_ => onClose?.Invoke()).AddTo(this);
        resetButton.Clicked.Subscribe(_ => onReset?.Invoke()).AddTo(this);
        confirmButton.Clicked.Subscribe(_ =>
        {
            onConfirm?.Invoke(input.Text);
            Close();
        }).AddTo(this);
    }

    protected override void OnBack(BackReason reason)
    {
        if (IsStill) onClose?.Invoke();
    }

    void CheckCanConfirm() => confirmButton.Interactable = !string.IsNullOrWhiteSpace(input.Text) && input.Text.Length <= maxInputLength;
}
