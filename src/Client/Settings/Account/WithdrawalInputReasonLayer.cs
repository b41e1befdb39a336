namespace Varnel.Ostrel.Settings;

/// <summary>Asks why the player leaves.</summary>
[Screen(SubLayerType.WithdrawalInputReasonLayer, LayerType.Middle, LayerStyle.Page)]
public sealed class WithdrawalInputReasonLayer : AbstractSubLayer
{
    const int MaxReasonCharacters = 1000;

    [FromTemplate] Q7Button sendButton = null!;
    [FromTemplate] NativeInputField inputReason = null!;
    [FromTemplate] Label placeholder = null!;
    [FromTemplate] Node inputWarning = null!;

    string validatedReason = "";

    /// <summary>The reason as it was typed.</summary>
    public Observable<string> Sent => sendButton.Clicked.Select(_ => validatedReason);

    protected override Task OnOpen()
    {
        inputReason.characterLimit = MaxReasonCharacters;
        placeholder.Text = $"{MaxReasonCharacters}文字まで";
        inputReason.onValueChanged.Subscribe(OnReasonChanged).AddTo(this);
        EnableSendButton();
        return base.OnOpen();
    }

    void OnReasonChanged(string text)
    {
        if (TextValidator.ContainsEmoji(text)) inputReason.SetTextWithoutNotify(validatedReason);
        else validatedReason = text;
        EnableSendButton();
    }

    void EnableSendButton()
    {
        var length = validatedReason.Trim().Length;
        sendButton.Interactable = length > 0;
        inputWarning.Active = length == MaxReasonCharacters;
    }
}
