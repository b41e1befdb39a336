/*
 * Adds a collect button, a return button and the yell's amount to the shared row, and keeps the
 * buttons in step with the yell and the player's relation while the row is bound.
 */
namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto.VoziYell;

/// <summary>A yell to collect, and then to return.</summary>
public sealed class FriendListLayoutItemReceiveVozi : FriendListLayoutItem
{
    [FromTemplate] Q7Button receiveButton = null!;
    [FromTemplate] Q7Button sendButton = null!;
    [FromTemplate] Label voziAmount = null!;
    [FromTemplate] YellEffect sendEffect = null!;

    protected override IEnumerable<(Q7Button, FriendActionType)> Buttons =>
        [(receiveButton, FriendActionType.ReciveVozi), (sendButton, FriendActionType.ReturnVozi)];

    protected override void RunAction(FriendActionType type)
    {
        // The list's callback runs first and returns no result, so the effect plays without
        // knowing how the return went.
        base.RunAction(type);
        if (type == FriendActionType.ReturnVozi) sendEffect.Play();
    }

    protected override void Show(LayoutData data)
    {
        var yell = data.Yell!;
        voziAmount.Text = $"{yell.ReceiveVozi}";
        // These subscriptions belong to Binding, which is cleared before the next player is bound;
        // otherwise an earlier player's changes would still move these buttons.
        yell.Received.Subscribe(received => receiveButton.Node.Active = !received).AddTo(Binding);
        yell.CanReceive.Subscribe(can => receiveButton.Interactable = can).AddTo(Binding);
        data.User.Relation.YellButton.Subscribe(status => sendButton.Interactable = status == SendButtonStatus.CanSend).AddTo(Binding);
    }
}
