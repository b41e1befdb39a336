/*
 * Show sets the name and badge and starts loading both avatar pictures without awaiting them, so
 * the pictures may appear after it has returned.
 */
namespace Varnel.Ostrel.Invites;

using Varnel.Ostrel.Friends;

/// <summary>A player's name, badge and two avatars.</summary>
public sealed class UserInviteCard : Component
{
    [FromTemplate] Label nickname = null!;
    [FromTemplate] Q7Image badgeThumb = null!;
    [FromTemplate] Q7RawImage thumbnail1 = null!;
    [FromTemplate] Q7RawImage thumbnail2 = null!;

    public void Show(FriendUserInfo user)
    {
        nickname.Text = user.Nickname;
        badgeThumb.ShowBadge(user.BadgeId);
        thumbnail1.SetTextureAsync(user.ThumbUrl1, setNativeSize: false);
        thumbnail2.SetTextureAsync(user.ThumbUrl2, setNativeSize: false);
    }
}
