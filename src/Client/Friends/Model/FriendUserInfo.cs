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

    public FriendUserInfo(IUserAccountModel account)
        : this(account.Mycode, account.Nickname, account.PelorinThumb[0], account.PelorinThumb[1], account.BadgeId) { }

    /// <summary>Takes the tag as it is now, and doesn't follow the profile.</summary>
    public FriendUserInfo(IProfileData profile)
        : this(profile.Mycode, profile.UserName.CurrentValue, profile.Avorin1ThumbUrl, profile.Avorin2ThumbUrl,
            profile.BadgeId.CurrentValue)
    {
        IsFriend = profile.FriendStatus.CurrentValue == FriendStatus.Friend;
        FriendRank = profile.FriendRank.CurrentValue;
        FriendTag.Value = profile.FriendTag.CurrentValue;
    }

    public FriendUserInfo(UserInfo? user, long lastLoginTime = 0, string message = "")
        : this(user?.Mycode ?? "", user?.Nickname ?? "", user?.AvorinInfos.ThumbOf(0), user?.AvorinInfos.ThumbOf(1), user?.FruitBadgeId ?? "")
    {
        IsFriend = user?.IsFriend ?? false;
        FriendRank = user?.FriendPointRank ?? FriendPointRank.NoneRank;
        FriendTag.Value = user?.FriendTagId ?? FriendTagID.TagNone;
        LastLoginTime = lastLoginTime;
        Message = message;
    }

    public FriendUserInfo(FriendInfo info) : this(info.UserInfo, info.LoginTime, info.WelcomeMessage) { }

    public FriendUserInfo(InviteeInfo info) : this(info.UserInfos, info.ReceiveLimit, info.WelcomeMessage) { }

    public FriendUserInfo(GetInviterInfo info) : this(info.UserInfos, message: info.WelcomeMessage) { }

    public FriendUserInfo(PeerUserInfo peer)
        : this(peer.Mycode, peer.Nickname, peer.Avorin1?.ThumbUrl, peer.Avorin2?.ThumbUrl, peer.BadgeItemId) { }

    public FriendUserInfo(CommentInfo comment)
        : this(comment.Mycode, comment.Nickname, comment.Avorin1?.ThumbUrl, comment.Avorin2?.ThumbUrl, comment.BadgeItemId)
    {
        IsFriend = comment.IsFriend;
        FriendRank = comment.FriendPointRank;
    }

    public FriendUserInfo(PageInfo page)
        : this(page.Mycode, page.Nickname, page.Avorin1?.ThumbUrl, page.Avorin2?.ThumbUrl, page.BadgeItemId)
    {
        IsFriend = page.IsFriend;
        FriendRank = page.FriendPointRank;
    }

    public string MyCode { get; } = "";
    public string Nickname { get; } = "";

    /// <summary>The welcome message.</summary>
    public string Message { get; } = "";

    public string BadgeId { get; } = "";
    public string ThumbUrl1 { get; } = "";
    public string ThumbUrl2 { get; } = "";
    public bool IsFriend { get; }
    public FriendPointRank FriendRank { get; }
    public Property<FriendTagID> FriendTag { get; } = new(FriendTagID.TagNone);

    /// <summary>For an invited player, the deadline of the reward instead.</summary>
    public long LastLoginTime { get; }
}
