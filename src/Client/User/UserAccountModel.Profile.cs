/*
 * Keeps the player's names, friend tags and passes, and sends profile edits. LoadProfileAsync
 * fills them from two calls and also feeds the level and the limits. A new name, badge or picture
 * goes through the longer UpdateName, which replaces the observable record as a whole. Passes
 * arrive through UpdateSubscriptionStatus, and FollowPasses then lets them lapse by a timer,
 * without another call to the server.
 */
namespace Varnel.Ostrel;

using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Billing;
using Varnel.Ostrel.Proto.Friend;

partial class UserAccountModel
{
    readonly Property<UserNameInfo> nameInfo = new(new("", "", "", "", "", ""));
    readonly Dictionary<FriendTagID, Property<string>> friendTagNames = [];
    readonly Property<bool> hasActiveSubscription = new(false);
    /// <summary>
    /// The one timer for the earliest end of a pass. Assigning the next disposes the former.
    /// </summary>
    readonly SerialDisposable nextPassEnd = new();
    readonly Signal<SubscriptionInfo?> subscriptionSubject = new();

    IReadOnlyList<TagInfo> friendTagInfos = [];
    string defaultPelorinIntroMsg = "";

    public ReadOnlyReactiveProperty<UserNameInfo> NameInfo => nameInfo;
    public string Nickname => nameInfo.Value.Nickname;
    public string BadgeId => nameInfo.Value.BadgeId;
    public IReadOnlyList<string> PelorinNames => nameInfo.Value.PelorinName;
    public IReadOnlyList<string> PelorinThumb => nameInfo.Value.PelorinThumbUrl;

    public IReadOnlyList<string> ActiveSubscriptionProductIds { get; private set; } = [];
    public ReadOnlyReactiveProperty<bool> HasActiveSubscription => hasActiveSubscription;

    /// <summary>What the server has told of the passes. <see cref="HasActiveSubscription"/> follows it.</summary>
    public Observable<SubscriptionInfo?> SubscriptionObservable => subscriptionSubject;

    public async Task LoadProfileAsync()
    {
        var profile = await network.CallAsync(to => new Profile.ProfileClient(to).GetMyInfoAsync(new Empty()), repeatable: true);

        defaultPelorinIntroMsg = profile.AvorinIntroduction1;
        var (user, avatars) = (profile.UserInfo, profile.UserInfo.AvorinInfos);
        // Needs at least two avatars in the reply, since they are taken by index.
        UpdateName(user.Nickname, user.FruitBadgeId, avatars[0].Name, avatars[0].ThumbUrl, avatars[1].Name, avatars[1].ThumbUrl);

        // If this second call throws, the names from the first stay updated while level, tags and
        // passes keep their former state.
        var info = await network.CallAsync(to => new User.UserClient(to).GetUserInfoAsync(new Empty()), repeatable: true);

        // Loading is no gain, so no experience is passed, and followers get an empty AddExpInfo.
        UpdateLevel(info.LevelInfo, null, info.Energy);
        UpdateFriendTagInfos(info.FriendTagInfoList);
        UpdateSubscriptionStatus(info.SubscriptionInfo);
        maxCount.UpdateCount(info.UserMaxCount);
    }

    /// <summary>
    /// Keeps both pictures, for changes that bring only names or a badge.
    /// </summary>
    public void UpdateName(string userName, string badgeId, string pelorin1, string pelorin2) =>
        UpdateName(userName, badgeId, pelorin1, PelorinThumb[0], pelorin2, PelorinThumb[1]);

    public void UpdateName(string userName, string badgeId, string pelorin1, string pelorin1Url, string pelorin2, string pelorin2Url) =>
        nameInfo.Value = new(userName, badgeId, pelorin1, pelorin1Url, pelorin2, pelorin2Url);

    public async Task<bool> UpdateProfileAsync(string userName, string pelorin1, string pelorin2)
    {
        string[] names = [userName, pelorin1, pelorin2];
        // Names equal to the current ones need no request. An empty name is sent on even if it
        // matches, because before the first load the names here are empty too and a match would
        // prove nothing.
        if (!names.Contains("") && names.SequenceEqual([Nickname, .. PelorinNames])) return true;

        // The request carries the introduction as well, so the server's present one has to be
        // loaded first. If that fails, nothing is sent.
        if (!await LoadProfileAsync().SucceedsAsync()) return false;
        return await UpdateProfileAsync(new ProfileEditRequestV3
        {
            UserName = userName,
            AvorinName1 = pelorin1,
            AvorinName2 = pelorin2,
            AvorinIntroduction1 = defaultPelorinIntroMsg,
            AvorinIntroduction2 = defaultPelorinIntroMsg,
        }) != null;
    }

    public async Task<ProfileInfo?> UpdateProfileAsync(ProfileEditRequestV3 request)
    {
        var reply = await network.TryCallAsync(to => new Profile.ProfileClient(to).EditV3Async(request));
        // The reply only confirms the edit; the names come from the request. Without a reply they
        // stay as they were.
        if (reply != null) UpdateName(request.UserName, request.FruitBadgeId, request.AvorinName1, request.AvorinName2);
        return reply;
    }

    public async Task<bool> UpdateProfileBadgeAsync(string changeBadgeId)
    {
        var request = new UpdateEquipBadgeRequest { FruitBadgeId = changeBadgeId };
        var reply = await network.TryCallAsync(to => new Profile.ProfileClient(to).UpdateEquipBadgeAsync(request));
        if (reply == null) return false;

        UpdateName(Nickname, changeBadgeId, PelorinNames[0], PelorinNames[1]);
        return true;
    }

    public void UpdatePelorinThumbUrl(string url1, string url2) =>
        UpdateName(Nickname, BadgeId, PelorinNames[0], Replace(PelorinThumb[0], url1), PelorinNames[1], Replace(PelorinThumb[1], url2));

    public ReadOnlyReactiveProperty<string> GetFriendTagNameProperty(FriendTagID friendTag)
    {
        // An unknown tag gets an empty name here, and the later load fills the same property.
        if (!friendTagNames.TryGetValue(friendTag, out var name)) friendTagNames.Add(friendTag, name = new(""));
        return name;
    }

    public void UpdateFriendTagName(FriendTagID friendTag, string name)
    {
        if (friendTagNames.TryGetValue(friendTag, out var property)) property.Value = name;
    }

    public void UpdateFriendTagInfos(IReadOnlyList<TagInfo> infos)
    {
        friendTagInfos = infos;
        foreach (var info in infos)
        {
            // Makes sure that the property exists, since UpdateFriendTagName passes over tags
            // without one.
            GetFriendTagNameProperty(info.Id);
            UpdateFriendTagName(info.Id, info.Name);
        }
    }

    public IReadOnlyList<TagInfo> GetEnabledFriendTagInfos() => friendTagInfos;

    /// <summary>
    /// Searches the map from value to key. A tag that isn't in it gives the default order type.
    /// </summary>
    public FriendOrderType FindFriendOrderTypeBy(FriendTagID tagId) =>
        FriendDefines.OrderToTag.FirstOrDefault(pair => pair.Value == tagId).Key;

    public bool TryGetFriendTagBy(FriendOrderType orderType, out FriendTagID tagId) =>
        FriendDefines.OrderToTag.TryGetValue(orderType, out tagId);

    public bool TryGetFriendOrderNameBy(FriendOrderType orderType, out string orderName, string defaultName = "")
    {
        // Filled on failure too, then with defaultName, so the caller can show it either way.
        orderName = FriendDefines.SortOrderList.GetValueOrDefault(orderType, defaultName);
        return FriendDefines.SortOrderList.ContainsKey(orderType);
    }

    public void UpdateSubscriptionStatus(SubscriptionInfo? info)
    {
        // First, since subscribers of HasActiveSubscription ask at once what the passes allow.
        subscriptionSubject.Raise(info);
        FollowPasses(info);
    }

    void FollowPasses(SubscriptionInfo? info)
    {
        // A null info counts as no passes. With passes that end in 5 and 20 minutes, both run now
        // and the timer waits for the first. When it fires, the same info is filtered again, which
        // leaves the second and a timer for its end; after that the list is empty and no timer
        // remains.
        var running = info?.ActiveInfoList.Where(pass => pass.ExpireTime > TimeUtility.GetCurrentUnixTimestampMillis()).ToList() ?? [];
        // Set before the flag, whose subscribers may ask at once for a single product.
        ActiveSubscriptionProductIds = running.ConvertAll(pass => pass.ProductId);
        hasActiveSubscription.Value = running.Count > 0;
        nextPassEnd.Disposable = running.Count == 0
            ? null
            : TimeUtility.GetReachedObservable(running.Min(pass => pass.ExpireTime)).Subscribe(_ => FollowPasses(info));
    }

    public bool IsSubscribedSubscription(string productId) => ActiveSubscriptionProductIds.Contains(productId);

    /// <summary>Puts an upload path in place of the part of the address that begins with the same folder.</summary>
    static string Replace(string address, string path)
    {
        // For the address root/img/old.png and the path /img/new.png, the folder is img, found at
        // index 1, and the result is root/img/new.png. The slash after root comes from the path,
        // so the path has to begin with one.
        var folder = path.Split('/', StringSplitOptions.RemoveEmptyEntries).FirstOrDefault();
        var pieces = address.Split('/');
        var at = Array.IndexOf(pieces, folder);
        // An empty path has no folder, and a folder missing from the address has no index; both
        // leave the address unchanged.
        return folder == null || at < 0 ? address : string.Join('/', pieces[..at]) + path;
    }
}
