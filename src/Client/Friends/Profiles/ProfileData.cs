/*
 * Holds one player's profile as observable values. Texts, names and badge come from server
 * replies: the constructor stores the fixed parts and calls Update, which can be called again with
 * a newer reply. Rank, tag, points, status, hiding, blocking and the yell button are passed
 * through from the player's Relation, so they change without any Update. A reply to a room visit
 * is first turned into a ProfileInfo and then takes the same path.
 */
namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Friend;
using Varnel.Ostrel.Proto.VoziYell;

/// <summary>A profile whose names and texts <see cref="ProfileModel"/> keeps current. The rest is the <see cref="Relation"/>'s.</summary>
public sealed class ProfileData : IProfileData
{
    /// <summary>
    /// Internal, so that code in the same assembly can write them, while the public properties
    /// offer them as read-only.
    /// </summary>
    internal readonly Property<string> userName = new(""), avorinName1 = new(""), avorinName2 = new(""), welcomeMessage = new(""),
        introduction = new(""), avorin1Intro = new(""), avorin2Intro = new(""), badgeId = new("");

    internal readonly Property<int> badgeCount = new(0);
    readonly Relation relation;

    public ProfileData(IUserAccountModel viewer, ProfileInfo info)
    {
        Mycode = info.UserInfo.Mycode;
        Myself = Mycode == viewer.Mycode;
        // The relation is only looked up here; nothing from info is written to it. FriendTagName
        // is built from it and so has to come after.
        relation = Relation.With(Mycode);
        // Switch follows the name of the current tag alone. When the tag changes, it drops the old
        // tag's name stream and takes up the new one's, so both a new tag and a renamed one reach
        // the subscriber.
        FriendTagName = relation.Tag.Select(tag => viewer.GetFriendTagNameProperty(tag).AsObservable()).Switch();
        // Both avorins are read by index, here and in Update, so a reply with fewer than two
        // throws.
        Avorin1ThumbUrl = info.UserInfo.AvorinInfos[0].ThumbUrl;
        Avorin2ThumbUrl = info.UserInfo.AvorinInfos[1].ThumbUrl;
        Level = info.UserLevel;
        TotalReceivedLikeCount = info.TotalLikeCount;
        FleaMarketStatus = info.FleaMarketStatus;
        Coord = info.Coord;
        // The two avorin introductions are set here only; Update leaves them alone.
        avorin1Intro.Value = info.AvorinIntroduction1;
        avorin2Intro.Value = info.AvorinIntroduction2;
        Update(info);
    }

    /// <summary>A visit tells less: no introductions, outfits, counts or points.</summary>
    public ProfileData(IUserAccountModel viewer, VisitorHomeReply home) : this(viewer, ProfileOf(home)) { }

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
    public ReadOnlyReactiveProperty<FriendPointRank> FriendRank => relation.Rank;
    public ReadOnlyReactiveProperty<FriendTagID> FriendTag => relation.Tag;
    public Observable<string> FriendTagName { get; }
    public ReadOnlyReactiveProperty<FriendPoint?> FriendPoint => relation.Points;
    public ReadOnlyReactiveProperty<FriendStatus> FriendStatus => relation.Status;
    public ReadOnlyReactiveProperty<bool> IsBlocking => relation.IsBlocking;
    public ReadOnlyReactiveProperty<bool> IsLockDown => relation.IsLockDown;
    public ReadOnlyReactiveProperty<SendButtonStatus> YellButtonStatus => relation.YellButton;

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
    }

    /// <summary>
    /// Fields that aren't set keep the defaults of a protobuf message: empty for texts, 0 for
    /// counts and null for Coord. A profile made from a visit therefore has a null Coord, which its
    /// readers must expect.
    /// </summary>
    static ProfileInfo ProfileOf(VisitorHomeReply home) => new()
    {
        UserInfo = home.UserInfo,
        UserLevel = home.Level,
        FleaMarketStatus = home.FleaMarketStatus,
        WelcomeMessage = home.WelcomeMessage,
    };
}
