namespace Varnel.Ostrel;

using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Billing;
using Varnel.Ostrel.Proto.Friend;

/// <summary>
/// The signed-in player: names, level, energy, limits, friend tags and subscriptions. Names and level are empty before the first load.
/// </summary>
public interface IUserAccountModel : IUserId, IUserLevel, IFriendOrderTypeFinder
{
    UserToken AccessToken { get; }
    UserToken RefreshToken { get; }

    string Nickname { get; }
    string BadgeId { get; }
    IReadOnlyList<string> PelorinNames { get; }
    IReadOnlyList<string> PelorinThumb { get; }
    ReadOnlyReactiveProperty<UserNameInfo> NameInfo { get; }

    bool IsMaxLevel { get; }

    /// <summary>Emits at every update from the server, also one that changes nothing.</summary>
    ReadOnlyReactiveProperty<ChangedLevelInfo> LevelInfo { get; }

    Property<int> Energy { get; }
    IUserMaxCount MaxCount { get; }
    ILevelUpDetail LevelUpDetail { get; }
    IPremiumOpenDetail PremiumWaitInfo { get; }

    string EncodedTotalChargeAmount { get; }
    int UserLevel { get; }
    string EncodedCreateTime { get; }

    IReadOnlyList<string> ActiveSubscriptionProductIds { get; }
    ReadOnlyReactiveProperty<bool> HasActiveSubscription { get; }

    /// <summary>Follows a tag's name, also before the tag is loaded.</summary>
    ReadOnlyReactiveProperty<string> GetFriendTagNameProperty(FriendTagID friendTag);

    void UpdateFriendTagName(FriendTagID friendTag, string name);
    void UpdateFriendTagInfos(IReadOnlyList<TagInfo> infos);
    IReadOnlyList<TagInfo> GetEnabledFriendTagInfos();

    /// <summary>Names the player and the avatars; false when the server didn't take it.</summary>
    Task<bool> UpdateProfileAsync(string userName, string pelorin1, string pelorin2);

    /// <summary>Replaces the whole profile; null when the server didn't take it.</summary>
    Task<ProfileInfo?> UpdateProfileAsync(ProfileEditRequestV3 request);

    Task<bool> UpdateProfileBadgeAsync(string changeBadgeId);

    /// <summary>Takes new pictures of the avatars by their upload paths; an empty one keeps the picture.</summary>
    void UpdatePelorinThumbUrl(string url1, string url2);

    void UpdateLevel(LevelInfo update, AddExpInfo? exp, int energy);
    Task<LevelInfoReply?> LoadLevelUpDetailAsync();
    Task LoadProfileAsync();

    void UpdateSubscriptionStatus(SubscriptionInfo? info);
    bool IsSubscribedSubscription(string productId);
}
