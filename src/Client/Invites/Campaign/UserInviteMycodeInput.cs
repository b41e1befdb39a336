/*
 * Passes on the typed code when the send button is tapped, and keeps that button off while the
 * field is blank.
 */
namespace Varnel.Ostrel.Invites;

/// <summary>The field for the invited player's code. Its button waits for something other than spaces.</summary>
public sealed class UserInviteMycodeInput : Component
{
    [FromTemplate] Q7InputField inputField = null!;
    [FromTemplate] Q7Button sendButton = null!;
    [FromTemplate] Q7Button helpButton = null!;
    [FromTemplate] Label cautionText = null!;

    /// <summary>
    /// Reads the field at the tap, without trimming it.
    /// </summary>
    public Observable<string> SendButtonObservable => sendButton.Clicked.Select(_ => inputField.Text);
    public Observable<Unit> HelpButtonObservable => helpButton.Clicked;

    public void Setup(int hour) => cautionText.Text = $"ボーナスを贈れるのは、クエンロウビヴァルを始めて{hour}時間以内の相手です";

    /// <summary>
    /// The empty text put before the first change turns the button off from the start.
    /// </summary>
    protected override void OnCreate() =>
        inputField.Changed.Prepend("").Subscribe(text => sendButton.Interactable = !string.IsNullOrWhiteSpace(text)).AddTo(this);
}
