namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;

/// <summary>
/// A player's two portraits, badge and name. Where it has a medal, it also shows the friend rank. The signed-in player's own plates follow
/// each change of name and badge.
/// </summary>
public sealed class PlayerPlate : Component
{
    static IUserAccountModel? viewer;

    [FromTemplate] Q7RawImage thumbnail1 = null!;
    [FromTemplate] Q7RawImage thumbnail2 = null!;
    [FromTemplate] Q7Image badgeThumb = null!;
    [FromTemplate] Label nickname = null!;
    [FromTemplate] FriendMedal? friendIcon;

    /// <summary>What is written, with the name at "{0}".</summary>
    [FromTemplate] string title = "{0}";

    /// <summary>They stand in for portraits that are missing.</summary>
    [FromTemplate] Node[] silhouettes = [];

    SerialDisposable? following;

    public static void SetViewer(IUserAccountModel? account) => viewer = account;

    public void Show(FriendUserInfo player) =>
        Show(player.Nickname, player.ThumbUrl1, player.ThumbUrl2, player.BadgeId, player.MyCode);

    /// <param name="mycode">Without it neither rank nor changes are shown.</param>
    public void Show(string name, string thumbUrl1, string thumbUrl2, string badgeId, string mycode = "")
    {
        ShowNames(name, badgeId);
        thumbnail1.SetTextureAsync(thumbUrl1, setNativeSize: false);
        thumbnail2.SetTextureAsync(thumbUrl2, setNativeSize: false);
        friendIcon?.Follow(mycode);
        foreach (var (silhouette, url) in silhouettes.Zip([thumbUrl1, thumbUrl2])) silhouette.Active = url == "";

        following?.Disposable = null;
        if (mycode != "" && mycode == viewer?.Mycode) FollowViewer(viewer);
    }

    public void Show(UserInfoMini user) =>
        Show(user.Nickname, user.AvorinInfos.ThumbOf(0), user.AvorinInfos.ThumbOf(1), user.FruitBadgeId, user.Mycode);

    /// <summary>Only the silhouettes stay.</summary>
    public void Conceal() => Show(name: "", thumbUrl1: "", thumbUrl2: "", badgeId: "");

    void ShowNames(string name, string badgeId)
    {
        nickname.Text = name == "" ? "" : string.Format(title, name);
        badgeThumb.ShowBadge(badgeId);
    }

    void FollowViewer(IUserAccountModel account) => (following ??= new SerialDisposable().AddTo(this)).Disposable =
        account.NameInfo.Subscribe(names => ShowNames(names.Nickname, names.BadgeId));
}
