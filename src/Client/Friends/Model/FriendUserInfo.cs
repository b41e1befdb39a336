/*
 * Copies what lists and gift screens need of a player out of several server messages and local
 * models into one read-only shape. The constructors for accounts, profiles, peers, comments and
 * pages end in the one that takes five strings; those for friends, invitees and inviters go
 * through the one for UserInfo, which calls it in turn. Names, badge and pictures stay as they
 * were at construction, whereas Relation is looked up by MyCode at each read.
 */
namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Friend;
using Varnel.Ostrel.Proto.PeloraNote;

/// <summary>Another player as lists and gift screens show them. A header row has an empty one.</summary>
public sealed class FriendUserInfo
{
    public FriendUserInfo() { }

    public FriendUserInfo(string myCode, string nickname, string? thumbUrl1, string? thumbUrl2, string badgeId)
    {
        MyCode = myCode;
        Nickname = nickname;
        ThumbUrl1 = thumbUrl1 ?? "";
        ThumbUrl2 = thumbUrl2 ?? "";
        BadgeId = badgeId;
    }

    /// <summary>
    /// PelorinThumb is read at 0 and 1, so an account with fewer than two entries throws here.
    /// </summary>
    public FriendUserInfo(IUserAccountModel account)
        : this(account.Mycode, account.Nickname, account.PelorinThumb[0], account.PelorinThumb[1], account.BadgeId) { }

    public FriendUserInfo(IProfileData profile)
        : this(profile.Mycode, profile.UserName.CurrentValue, profile.Avorin1ThumbUrl, profile.Avorin2ThumbUrl,
            profile.BadgeId.CurrentValue)
    { }

    /// <summary>
    /// Without a user the code, name and badge become empty, and the pictures come out null, which
    /// the constructor called here turns into empty strings.
    /// </summary>
    public FriendUserInfo(UserInfo? user, long lastLoginTime = 0, string message = "")
        : this(user?.Mycode ?? "", user?.Nickname ?? "", user?.AvorinInfos.ThumbOf(0), user?.AvorinInfos.ThumbOf(1), user?.FruitBadgeId ?? "")
    {
        LastLoginTime = lastLoginTime;
        Message = message;
    }

    public FriendUserInfo(FriendInfo info) : this(info.UserInfo, info.LoginTime, info.WelcomeMessage) { }

    public FriendUserInfo(InviteeInfo info) : this(info.UserInfos, info.ReceiveLimit, info.WelcomeMessage) { }

    /// <summary>
    /// No time is passed on, so LastLoginTime stays 0.
    /// </summary>
    public FriendUserInfo(GetInviterInfo info) : this(info.UserInfos, message: info.WelcomeMessage) { }

    public FriendUserInfo(PeerUserInfo peer)
        : this(peer.Mycode, peer.Nickname, peer.Avorin1?.ThumbUrl, peer.Avorin2?.ThumbUrl, peer.BadgeItemId) { }

    public FriendUserInfo(CommentInfo comment)
        : this(comment.Mycode, comment.Nickname, comment.Avorin1?.ThumbUrl, comment.Avorin2?.ThumbUrl, comment.BadgeItemId) { }

    public FriendUserInfo(PageInfo page)
        : this(page.Mycode, page.Nickname, page.Avorin1?.ThumbUrl, page.Avorin2?.ThumbUrl, page.BadgeItemId) { }

    public string MyCode { get; } = "";
    public string Nickname { get; } = "";

    /// <summary>The welcome message.</summary>
    public string Message { get; } = "";

    public string BadgeId { get; } = "";
    public string ThumbUrl1 { get; } = "";
    public string ThumbUrl2 { get; } = "";
    public Relation Relation => Relation.With(MyCode);

    /// <summary>For an invited player, the deadline of the reward instead.</summary>
    public long LastLoginTime { get; }
}
