namespace Varnel.Ostrel.Presents;

using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Proto;

/// <summary>The friend with whom the gift screen opens.</summary>
/// <param name="Badge">The item id of the friend's fruit badge.</param>
public readonly record struct PresentSettingParams(
    string FriendMycode, string FriendName, string Pelorin1ThumUrl, string Pelorin2ThumUrl, string Badge)
{
    public PresentSettingParams(IProfileData user)
        : this(user.Mycode, user.UserName.CurrentValue, user.Avorin1ThumbUrl, user.Avorin2ThumbUrl, user.BadgeId.CurrentValue) { }

    public PresentSettingParams(UserInfo user)
        : this(user.Mycode, user.Nickname, user.AvorinInfos.ThumbOf(0), user.AvorinInfos.ThumbOf(1), user.FruitBadgeId) { }
}
