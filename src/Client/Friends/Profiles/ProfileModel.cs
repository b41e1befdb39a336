namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.VoziYell;

/// <summary>
/// The profile last loaded and that of a visit's host. Both follow each change of the relation that the server has taken.
/// </summary>
public sealed class ProfileModel(INetworkHandler network, IUserAccountModel userAccount, ProfileData? subData) : IDisposable
{
    readonly Signal<IProfileData> changed = new();
    ProfileData? currentData;

    public IProfileData? CurrentData => currentData;
    public IProfileData? SubData => subData;

    /// <summary>The open profile, after each change made there.</summary>
    public Observable<IProfileData> ChangedObservable => changed;

    IEnumerable<ProfileData> Shown => new[] { currentData, subData }.OfType<ProfileData>();

    /// <summary>Null when the call has failed; the last profile then stays.</summary>
    public async Task<IProfileData?> LoadProfileAsync(string mycode)
    {
        if (await network.TryCallAsync(to => new Profile.ProfileClient(to).GetInfoAsync(new() { Mycode = mycode })) is not { } info)
            return null;
        currentData = new(mycode == userAccount.Mycode, info, NameOf(info.UserInfo.FriendTagId));
        if (subData?.Mycode == mycode) subData.Update(info);
        return currentData;
    }

    public async Task<bool> EditProfileAsync(ProfileEditRequestV3 request)
    {
        if (await userAccount.UpdateProfileAsync(request) == null) return false;
        Mirror(userAccount.Mycode, own =>
        {
            own.introduction.Value = request.UserIntroduction;
            own.welcomeMessage.Value = request.WelcomeMessage;
            own.avorin1Intro.Value = request.AvorinIntroduction1;
            own.avorin2Intro.Value = request.AvorinIntroduction2;
        });
        return true;
    }

    /// <summary>The player's names and badge are also changed elsewhere.</summary>
    public void UpdateOwnNames(UserNameInfo names) => Mirror(userAccount.Mycode, own =>
    {
        own.userName.Value = names.Nickname;
        own.avorinName1.Value = names.PelorinName[0];
        own.avorinName2.Value = names.PelorinName[1];
        own.badgeId.Value = names.BadgeId;
    });

    public void UpdateOwnBadgeCount(int count) => Mirror(userAccount.Mycode, own => own.badgeCount.Value = count);

    public void SendYell(string mycode) => Mirror(mycode, data => data.yellButtonStatus.Value = SendButtonStatus.AlreadySend);

    /// <summary>The last yell of the day has been sent.</summary>
    public void EndYells()
    {
        foreach (var data in Shown) ForbidYell(data);
    }

    /// <summary>After a purchase, which may let the player send more yells.</summary>
    public async Task RenewYellsAsync()
    {
        foreach (var data in Shown.Where(IsYellOff).ToList())
            if (await AskQuietlyAsync(data.Mycode) is { } info) data.yellButtonStatus.Value = info.VoziYellButtonStatus;
    }

    /// <summary>With a new day every friend can be sent a yell again.</summary>
    public void BeginDay()
    {
        foreach (var data in Shown.Where(data => data is { friendStatus.Value: FriendStatus.Friend, isBlocking.Value: false }))
            data.yellButtonStatus.Value = SendButtonStatus.CanSend;
    }

    /// <summary>If the other had asked meanwhile, the request has made them friends. Its reply doesn't tell.</summary>
    public async Task FriendRequestAsync(string mycode)
    {
        if (await AskQuietlyAsync(mycode) is { FriendStatus: FriendStatus.Friend }) FriendRequestAccept(mycode);
        else Mirror(mycode, data => data.friendStatus.Value = FriendStatus.Applying);
    }

    public void FriendRequestAccept(string mycode) => Mirror(mycode, data =>
    {
        data.friendStatus.Value = FriendStatus.Friend;
        AllowYell(data);
    });

    /// <summary>A request was withdrawn or refused, or the friendship ended.</summary>
    public void EndRelation(string mycode) => Mirror(mycode, data =>
    {
        data.friendStatus.Value = FriendStatus.NoneFriend;
        data.friendRank.Value = FriendPointRank.NoneRank;
        data.friendTag.Value = FriendTagID.TagNone;
    });

    public void UpdateFriendTag(FriendTagID tag, string mycode) => Mirror(mycode, data =>
    {
        data.friendTag.Value = tag;
        data.friendTagName.Value = NameOf(tag);
    });

    /// <summary>The tag may have been renamed on a screen above the profile.</summary>
    public void UpdateFriendTagName(FriendTagID tag)
    {
        foreach (var data in Shown.Where(data => data.friendTag.Value == tag)) data.friendTagName.Value = NameOf(tag);
    }

    public void BlockUser(string mycode) => Mirror(mycode, data =>
    {
        data.isBlocking.Value = true;
        data.friendTag.Value = FriendTagID.TagNone;
        ForbidYell(data);
    });

    public void UnBlockUser(string mycode) => Mirror(mycode, data =>
    {
        data.isBlocking.Value = false;
        AllowYell(data);
    });

    public void LockDownUser(string mycode)
    {
        EndRelation(mycode);
        UnBlockUser(mycode);
        Mirror(mycode, data => data.isLockDown.Value = true);
    }

    public void UnLockDownUser(string mycode) => Mirror(mycode, data => data.isLockDown.Value = false);

    public void Clear() => currentData = null;

    public void Dispose() => currentData = subData = null;

    /// <summary>The button was off for want of the friendship, or because the player was hidden.</summary>
    static void AllowYell(ProfileData data)
    {
        if (IsYellOff(data)) data.yellButtonStatus.Value = SendButtonStatus.CanSend;
    }

    static void ForbidYell(ProfileData data)
    {
        if (data.yellButtonStatus.Value == SendButtonStatus.CanSend) data.yellButtonStatus.Value = SendButtonStatus.CanNotSend;
    }

    static bool IsYellOff(ProfileData data) =>
        data.friendStatus.Value == FriendStatus.Friend && data.yellButtonStatus.Value == SendButtonStatus.CanNotSend;

    /// <summary>Null after a failure, of which the player isn't told.</summary>
    Task<ProfileInfo?> AskQuietlyAsync(string mycode) => network.TryCallAsync(
        to => new Profile.ProfileClient(to).GetInfoAsync(new() { Mycode = mycode }),
        useConnecting: false, NetworkErrorNotifyRule.Ignore, repeatable: true);

    string NameOf(FriendTagID tag) => userAccount.GetFriendTagNameProperty(tag).CurrentValue;

    void Mirror(string mycode, Action<ProfileData> change)
    {
        if (subData?.Mycode == mycode) change(subData);
        if (currentData?.Mycode != mycode) return;

        change(currentData);
        changed.Raise(currentData);
    }
}
