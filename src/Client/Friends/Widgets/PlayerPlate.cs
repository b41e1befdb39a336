namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;

/// <summary>A player's two portraits, badge and name. Where it has the medals, it also shows the friend rank.</summary>
public sealed class PlayerPlate : Component
{
    [FromTemplate] Q7RawImage thumbnail1 = null!;
    [FromTemplate] Q7RawImage thumbnail2 = null!;
    [FromTemplate] Q7Image badgeThumb = null!;
    [FromTemplate] Label nickname = null!;
    [FromTemplate] Image? friendIcon;
    [FromTemplate] FriendRankSpriteHolder? medals;

    /// <summary>They stand in for portraits that are missing.</summary>
    [FromTemplate] Node[] silhouettes = [];

    public void Show(FriendUserInfo player) => Show(player.Nickname, player.ThumbUrl1, player.ThumbUrl2, player.BadgeId);

    public void Show(string name, string thumbUrl1, string thumbUrl2, string badgeId, FriendPointRank rank = default)
    {
        nickname.Text = name;
        thumbnail1.SetTextureAsync(thumbUrl1, setNativeSize: false);
        thumbnail2.SetTextureAsync(thumbUrl2, setNativeSize: false);
        badgeThumb.ShowBadge(badgeId);
        if (medals != null) friendIcon?.ShowRank(medals, rank);
        foreach (var (silhouette, url) in silhouettes.Zip([thumbUrl1, thumbUrl2])) silhouette.Active = url == "";
    }

    /// <summary>For lists of mixed company, where only close friends have their medal.</summary>
    public void Show(UserInfoMini user)
    {
        var isClose = user is { IsFriend: true, FriendPointRank: >= FriendPointRank.Regular };
        Show(
            user.Nickname, user.AvorinInfos.ThumbOf(0), user.AvorinInfos.ThumbOf(1), user.FruitBadgeId,
            isClose ? user.FriendPointRank : FriendPointRank.NoneRank);
    }

    /// <summary>Only the silhouettes stay.</summary>
    public void Conceal() => Show(name: "", thumbUrl1: "", thumbUrl2: "", badgeId: "");
}
