/*
 * Turns two buttons into one stream, true for OK and false for NG, beside the player shown by
 * Setup; SetupButton shows or hides both buttons together.
 */
namespace Varnel.Ostrel.Invites;

using Varnel.Ostrel.Friends;

/// <summary>A question about one player.</summary>
public sealed class UserInviteConfirmContent : Component
{
    [FromTemplate] PlayerPlate card = null!;
    [FromTemplate] Q7Button okButton = null!;
    [FromTemplate] Q7Button ngButton = null!;

    public Observable<bool> ButtonObservable => okButton.Clicked.Select(_ => true).Merge(ngButton.Clicked.Select(_ => false));

    public void Setup(FriendUserInfo user) => card.Show(user);

    public void SetupButton(bool active) => okButton.Node.Active = ngButton.Node.Active = active;
}
