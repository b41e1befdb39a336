namespace Varnel.Ostrel.Friends;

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
        thumbnail1.SetTextureAsync(player.ThumbUrl1, setNativeSize: false);
        thumbnail2.SetTextureAsync(player.ThumbUrl2, setNativeSize: false);
        badgeThumb.ShowBadge(player.BadgeId);
    }
}
