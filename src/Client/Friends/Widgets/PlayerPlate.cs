namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;

/// <summary>A player's two portraits, badge and name. Where it has a medal, it also shows the friend rank.</summary>
public sealed class PlayerPlate : Component
{
    [FromTemplate] Q7RawImage thumbnail1 = null!;
    [FromTemplate] Q7RawImage thumbnail2 = null!;
    [FromTemplate] Q7Image badgeThumb = null!;
    [FromTemplate] Label nickname = null!;
    [FromTemplate] FriendMedal? friendIcon;

    /// <summary>They stand in for portraits that are missing.</summary>
    [FromTemplate] Node[] silhouettes = [];

    public void Show(FriendUserInfo player) => Show(player.Nickname, player.ThumbUrl1, player.ThumbUrl2, player.BadgeId);

    /// <param name="mycode">Whose friend rank is shown, if any.</param>
    public void Show(string name, string thumbUrl1, string thumbUrl2, string badgeId, string mycode = "")
    {
        nickname.Text = name;
        thumbnail1.SetTextureAsync(thumbUrl1, setNativeSize: false);
        thumbnail2.SetTextureAsync(thumbUrl2, setNativeSize: false);
        badgeThumb.ShowBadge(badgeId);
        friendIcon?.Follow(mycode);
        foreach (var (silhouette, url) in silhouettes.Zip([thumbUrl1, thumbUrl2])) silhouette.Active = url == "";
    }

    public void Show(UserInfoMini user) =>
        Show(user.Nickname, user.AvorinInfos.ThumbOf(0), user.AvorinInfos.ThumbOf(1), user.FruitBadgeId, user.Mycode);

    /// <summary>Only the silhouettes stay.</summary>
    public void Conceal() => Show(name: "", thumbUrl1: "", thumbUrl2: "", badgeId: "");
}
