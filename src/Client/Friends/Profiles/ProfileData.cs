namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Friend;
using Varnel.Ostrel.Proto.VoziYell;

/// <summary>A profile whose changing parts <see cref="ProfileModel"/> keeps current.</summary>
public sealed class ProfileData : IProfileData
{
    internal readonly Property<string> userName = new(""), avorinName1 = new(""), avorinName2 = new(""), welcomeMessage = new(""),
        introduction = new(""), avorin1Intro = new(""), avorin2Intro = new(""), badgeId = new(""), friendTagName = new("");

    internal readonly Property<int> badgeCount = new(0);
    internal readonly Property<FriendPointRank> friendRank = new(default);
    internal readonly Property<FriendPoint?> friendPoint = new(null);
    internal readonly Property<FriendTagID> friendTag = new(default);
    internal readonly Property<FriendStatus> friendStatus = new(default);
    internal readonly Property<bool> isBlocking = new(false), isLockDown = new(false);
    internal readonly Property<SendButtonStatus> yellButtonStatus = new(default);

    public ProfileData(bool myself, ProfileInfo info, string tagName)
    {
        Myself = myself;
        Mycode = info.UserInfo.Mycode;
        Avorin1ThumbUrl = info.UserInfo.AvorinInfos[0].ThumbUrl;
        Avorin2ThumbUrl = info.UserInfo.AvorinInfos[1].ThumbUrl;
        Level = info.UserLevel;
        TotalReceivedLikeCount = info.TotalLikeCount;
        FleaMarketStatus = info.FleaMarketStatus;
        Coord = info.Coord;
        avorin1Intro.Value = info.AvorinIntroduction1;
        avorin2Intro.Value = info.AvorinIntroduction2;
        friendTagName.Value = tagName;
        isBlocking.Value = info.IsBlocking;
        isLockDown.Value = info.IsLockdown;
        Update(info);
    }

    /// <summary>A visit tells less: no introductions, outfits, counts or points.</summary>
    public ProfileData(bool myself, VisitorHomeReply home, string tagName) : this(myself, ProfileOf(home), tagName) { }

    public bool Myself { get; }
    public string Mycode { get; }
    public string Avorin1ThumbUrl { get; }
    public string Avorin2ThumbUrl { get; }
    public int Level { get; }
    public int TotalReceivedLikeCount { get; }
    public FleaMarketStatus FleaMarketStatus { get; }
    public CoordinateBundle? Coord { get; }
    public ReadOnlyReactiveProperty<string> UserName => userName;
    public ReadOnlyReactiveProperty<string> AvorinName1 => avorinName1;
    public ReadOnlyReactiveProperty<string> AvorinName2 => avorinName2;
    public ReadOnlyReactiveProperty<string> WelcomeMessage => welcomeMessage;
    public ReadOnlyReactiveProperty<string> UserIntroduction => introduction;
    public ReadOnlyReactiveProperty<string> Avorin1Introduction => avorin1Intro;
    public ReadOnlyReactiveProperty<string> Avorin2Introduction => avorin2Intro;
    public ReadOnlyReactiveProperty<string> BadgeId => badgeId;
    public ReadOnlyReactiveProperty<int> BadgeCount => badgeCount;
    public ReadOnlyReactiveProperty<FriendPointRank> FriendRank => friendRank;
    public ReadOnlyReactiveProperty<FriendTagID> FriendTag => friendTag;
    public ReadOnlyReactiveProperty<string> FriendTagName => friendTagName;
    public ReadOnlyReactiveProperty<FriendPoint?> FriendPoint => friendPoint;
    public ReadOnlyReactiveProperty<FriendStatus> FriendStatus => friendStatus;
    public ReadOnlyReactiveProperty<bool> IsBlocking => isBlocking;
    public ReadOnlyReactiveProperty<bool> IsLockDown => isLockDown;
    public ReadOnlyReactiveProperty<SendButtonStatus> YellButtonStatus => yellButtonStatus;

    internal void Update(VisitorHomeReply home) => Update(ProfileOf(home));

    /// <summary>Takes what a visit's header shows from a newer reply.</summary>
    internal void Update(ProfileInfo info)
    {
        var user = info.UserInfo;
        userName.Value = user.Nickname;
        welcomeMessage.Value = info.WelcomeMessage;
        introduction.Value = info.UserIntroduction;
        badgeId.Value = user.FruitBadgeId;
        badgeCount.Value = info.FruitBadgeCount;
        avorinName1.Value = user.AvorinInfos[0].Name;
        avorinName2.Value = user.AvorinInfos[1].Name;
        friendPoint.Value = info.FriendPoint;
        friendRank.Value = user.FriendPointRank;
        friendTag.Value = user.FriendTagId;
        friendStatus.Value = info.FriendStatus;
        yellButtonStatus.Value = info.VoziYellButtonStatus;
    }

    static ProfileInfo ProfileOf(VisitorHomeReply home) => new()
    {
        UserInfo = home.UserInfo,
        UserLevel = home.Level,
        FleaMarketStatus = home.FleaMarketStatus,
        WelcomeMessage = home.WelcomeMessage,
        FriendStatus = home.FriendStatus,
        VoziYellButtonStatus = home.VoziYellButtonStatus,
    };
}
