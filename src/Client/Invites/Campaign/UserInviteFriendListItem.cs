/*
 * Shows one player's plate and passes that player's code to the choose or visit action.
 */
namespace Varnel.Ostrel.Invites;

using Varnel.Ostrel.Friends;

public sealed class UserInviteFriendListItem : Component
{
    [FromTemplate] PlayerPlate card = null!;
    [FromTemplate] Q7Button currentButton = null!;
    [FromTemplate] Q7Button actionButton = null!;

    /// <summary>
    /// Runs once for each row, since a second call would add listeners beside the first;
    /// UserInviteFriendList spawns new rows instead.
    /// </summary>
    public void Setup(FriendUserInfo user, Action<string> onSelect, Action<string> onVisit)
    {
        card.Show(user);
        currentButton.Clicked.Subscribe(_ => onSelect(user.MyCode)).AddTo(this);
        actionButton.Clicked.Subscribe(_ => onVisit(user.MyCode)).AddTo(this);
    }
}
