/*
 * Adds a send button and two marks to the shared row. The player's shared relation drives them, so
 * the row changes when the status does, without being bound again.
 */
namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto.VoziYell;

/// <summary>A friend to yell at.</summary>
public sealed class FriendListLayoutItemSendVozi : FriendListLayoutItem
{
    [FromTemplate] Q7Button sendButton = null!;
    [FromTemplate] Node sentMark = null!;
    [FromTemplate] Node receivedYellMark = null!;
    [FromTemplate] YellEffect sendEffect = null!;

    protected override IEnumerable<(Q7Button, FriendActionType)> Buttons => [(sendButton, FriendActionType.SendVozi)];

    protected override void RunAction(FriendActionType type)
    {
        base.RunAction(type);
        // Plays once the list's callback has returned, without waiting for an outcome. The profile
        // button comes through here too, hence the check.
        if (type == FriendActionType.SendVozi) sendEffect.Play();
    }

    protected override void Show(LayoutData data)
    {
        receivedYellMark.Active = data.Yell!.ReceivedYell;
        data.User.Relation.YellButton.Subscribe(status =>
        {
            // AlreadySend swaps the button for the mark. With other statuses the button stays in
            // view, but can be pressed only on CanSend.
            sentMark.Active = status == SendButtonStatus.AlreadySend;
            sendButton.Node.Active = status != SendButtonStatus.AlreadySend;
            sendButton.Interactable = status == SendButtonStatus.CanSend;
        }).AddTo(Binding);
    }
}
