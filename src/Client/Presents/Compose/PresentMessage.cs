/*
 * Offers fixed messages and a free text field, of which the toggles choose one. Typing, clearing
 * and switching the free toggle all end in Show, which updates the field and its counter and
 * raises Changed, so that the owner can check IsValid again.
 */
namespace Varnel.Ostrel.Presents;

/// <summary>The message of a gift: one of the fixed ones, or the player's own words.</summary>
public sealed class PresentMessage : Component
{
    /// <summary>Each says what its label says.</summary>
    [FromTemplate] Q7Toggle[] fixedToggles = [];
    [FromTemplate] Q7Toggle freeToggle = null!;
    [FromTemplate] NativeInputField msgInputField = null!;
    [FromTemplate] Label inputFieldCount = null!;

    public string Text => freeToggle.On
        ? msgInputField.text
        : fixedToggles.FirstOrDefault(toggle => toggle.On)?.Node.Below<Label>(sleeping: true)[0].Text ?? "";

    /// <summary>
    /// The character limit concerns only the player's own words, so an overlong draft doesn't block
    /// a fixed message.
    /// </summary>
    public bool IsValid => !freeToggle.On || msgInputField.IsValidCharacterLimit();
    public Signal<Unit> Changed { get; } = new();

    public void ShowField(bool isShown) => msgInputField.Node.Active = isShown;

    public void Clear()
    {
        msgInputField.text = "";
        Show();
    }

    protected override void OnCreate()
    {
        msgInputField.onValueChanged.Subscribe(_ => Show()).AddTo(this);
        freeToggle.Changed.Subscribe(isFree =>
        {
            // Show comes first, because it makes the field interactable before it is activated.
            Show();
            if (isFree) msgInputField.ActivateInputField();
        }).AddTo(this);
    }

    void Show()
    {
        msgInputField.Interactable = freeToggle.On;
        inputFieldCount.Text = InputDataSet.FormatCount(msgInputField.textLengthOnDisplay, msgInputField.characterLimit);
        Changed.Raise(Unit.Default);
    }
}
