/*
 * Fills a row from one UserInfo, and hands the medal and the tag the player's Mycode to follow.
 * The button is wired in OnCreate and reads onProfile at each tap, so a row can be set up again
 * for another player without a second subscription.
 */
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
    [FromTemplate] FriendMedal friendRankIcon = null!;
    [FromTemplate] Q7Button profileBtn = null!;
    [FromTemplate] FriendTagItem friendTag = null!;

    Action? onProfile;

    public void Setup(UserInfo user, Action? onProfile)
    {
        this.onProfile = onProfile;
        nickname.Text = user.Nickname;
        // Both entries are read by index, so AvorinInfos must hold at least two.
        thumbnail1.SetTextureAsync(user.AvorinInfos[0].ThumbUrl, setNativeSize: false);
        thumbnail2.SetTextureAsync(user.AvorinInfos[1].ThumbUrl, setNativeSize: false);

        badgeThumb.ShowBadge(user.FruitBadgeId);
        friendRankIcon.Follow(user.Mycode);
        friendTag.Follow(user.Mycode);
    }

    protected override void OnCreate() => profileBtn.Clicked.Subscribe(_ => onProfile?.Invoke()).AddTo(this);
}
