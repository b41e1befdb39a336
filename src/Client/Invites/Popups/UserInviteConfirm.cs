/*
 * Serves two questions with one popup and answers both through a single stream of booleans. The
 * opener calls SetupSend or SetupReceive, which shows one content and hides the other, then waits
 * for the first value of SelectButtonObservable. True comes from a content's OK button, false from
 * its NG button or the close button.
 */
namespace Varnel.Ostrel.Invites;

using Varnel.Ostrel.Friends;

/// <summary>Asks before a bonus is sent, or before one is refused. Only its buttons answer; its opener closes it.</summary>
[Screen(SubLayerType.UserInviteConfirm, LayerType.Middle, LayerStyle.Popup)]
public sealed class UserInviteConfirm : AbstractSubLayer
{
    [FromTemplate] UserInviteConfirmContent sendContent = null!;
    [FromTemplate] Node sendText = null!;
    [FromTemplate] Node cantSendText = null!;
    [FromTemplate] Label codeLabel = null!;
    [FromTemplate] Q7Button closeButton = null!;
    [FromTemplate] UserInviteConfirmContent receiveContent = null!;

    public Observable<bool> SelectButtonObservable =>
        Observable.Merge(closeButton.Clicked.Select(_ => false), sendContent.ButtonObservable, receiveContent.ButtonObservable);

    public void SetupSend(FriendUserInfo invitee, bool canSend)
    {
        Show(sendContent, invitee);
        sendContent.SetupButton(canSend);
        sendText.Active = canSend;
        // Without canSend the content's two buttons are hidden, so the close button is the one way
        // left to answer, and it answers false.
        cantSendText.Active = closeButton.Node.Active = !canSend;
        codeLabel.Text = invitee.MyCode;
    }

    public void SetupReceive(FriendUserInfo inviter)
    {
        Show(receiveContent, inviter);
        closeButton.Node.Active = false;
    }

    protected override void OnBack(BackReason reason) { }

    void Show(UserInviteConfirmContent content, FriendUserInfo user)
    {
        sendContent.Node.Active = content == sendContent;
        receiveContent.Node.Active = content == receiveContent;
        content.Setup(user);
    }
}
