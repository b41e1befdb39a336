namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Proto;

/// <summary>Another player in a row: both avatars, name, badge, friend rank and tag.</summary>
public sealed class UserInfoItem : Component
{
    [FromTemplate] Q7RawImage thumbnail1 = null!;
    [FromTemplate] Q7RawImage thumbnail2 = null!;
    [FromTemplate] Label nickname = null!;
    [FromTemplate] Q7Image badgeThumb = null!;
    [FromTemplate] Image friendRankIcon = null!;
    [FromTemplate] Q7Button profileBtn = null!;
    [FromTemplate] FriendTagItem friendTag = null!;
    [FromTemplate] FriendRankSpriteHolder friendRankSpriteHolder = null!;

    Action? onProfile;

    public void Setup(UserInfo user, Action? onProfile)
    {
        this.onProfile = onProfile;
        nickname.Text = user.Nickname;
        ShowPortrait(thumbnail1, user.AvorinInfos[0]);
        ShowPortrait(thumbnail2, user.AvorinInfos[1]);

        badgeThumb.Node.Active = user.FruitBadgeId != "";
        badgeThumb.SetItemThumbnailExAsync(ItemCategory.Badge, IconSize.S, user.FruitBadgeId, setNativeSize: false);
        friendRankIcon.Node.Active = user.FriendPointRank != FriendPointRank.NoneRank;
        friendRankIcon.Sprite = friendRankSpriteHolder.Get(user.FriendPointRank);
        friendTag.Setup(user.FriendTagId);
    }

    protected override void OnCreate() => profileBtn.Clicked.Subscribe(_ => onProfile?.Invoke()).AddTo(this);

    /// <summary>A reused row must not show the last player's face meanwhile.</summary>
    static void ShowPortrait(Q7RawImage thumbnail, AvorinInfo avatar)
    {
        thumbnail.Source = null;
        thumbnail.Node.Active = false;
        thumbnail.SetTextureAsync(avatar.ThumbUrl, setNativeSize: false);
    }
}
