/*
 * Fills the four template widgets from one FriendUserInfo; a further Show overwrites them all, so
 * the same plate can change to another player.
 */
namespace Varnel.Ostrel.Presents;

using Varnel.Ostrel.Friends;

/// <summary>A player's two portraits, badge and name.</summary>
public sealed class PlayerPlate : Component
{
    [FromTemplate] Q7RawImage thumbnail1 = null!;
    [FromTemplate] Q7RawImage thumbnail2 = null!;
    [FromTemplate] Q7Image badgeThumb = null!;
    [FromTemplate] Label nickname = null!;

    public void Show(FriendUserInfo player)
    {
        nickname.Text = player.Nickname;
        thumbnail1.ShowPortrait(player.ThumbUrl1);
        thumbnail2.ShowPortrait(player.ThumbUrl2);
        badgeThumb.ShowBadge(player.BadgeId);
    }
}
