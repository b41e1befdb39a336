namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.VoziYell;

/// <summary>The profile last loaded and that of a visit's host.</summary>
public sealed class ProfileModel(INetworkHandler network, IUserAccountModel userAccount, ProfileData? subData) : IDisposable
{
    ProfileData? currentData;

    public IProfileData? CurrentData => currentData;
    public IProfileData? SubData => subData;

    IEnumerable<ProfileData> Shown => new[] { currentData, subData }.OfType<ProfileData>();

    /// <summary>Null when the call has failed; the last profile then stays.</summary>
    public async Task<IProfileData?> LoadProfileAsync(string mycode)
    {
        if (await network.TryCallAsync(to => new Profile.ProfileClient(to).GetInfoAsync(new() { Mycode = mycode })) is not { } info)
            return null;
        currentData = new(userAccount, info);
        if (subData?.Mycode == mycode) subData.Update(info);
        return currentData;
    }

    public async Task<bool> EditProfileAsync(ProfileEditRequestV3 request)
    {
        if (await userAccount.UpdateProfileAsync(request) == null) return false;
        UpdateOwn(own =>
        {
            own.introduction.Value = request.UserIntroduction;
            own.welcomeMessage.Value = request.WelcomeMessage;
            own.avorin1Intro.Value = request.AvorinIntroduction1;
            own.avorin2Intro.Value = request.AvorinIntroduction2;
        });
        return true;
    }

    /// <summary>The player's names and badge are also changed elsewhere.</summary>
    public void UpdateOwnNames(UserNameInfo names) => UpdateOwn(own =>
    {
        own.userName.Value = names.Nickname;
        own.avorinName1.Value = names.PelorinName[0];
        own.avorinName2.Value = names.PelorinName[1];
        own.badgeId.Value = names.BadgeId;
    });

    public void UpdateOwnBadgeCount(int count) => UpdateOwn(own => own.badgeCount.Value = count);

    /// <summary>If the other had asked meanwhile, the request has made them friends. Its reply doesn't tell, but the profile does.</summary>
    public async Task FriendRequestAsync(string mycode)
    {
        if (!await Relation.RenewAsync(network, mycode)) Relation.With(mycode).Status.Value = FriendStatus.Applying;
    }

    /// <summary>The last yell of the day has been sent.</summary>
    public void EndYells()
    {
        foreach (var data in Shown) Relation.With(data.Mycode).ForbidYell();
    }

    /// <summary>After a purchase, which may let the player send more yells.</summary>
    public async Task RenewYellsAsync()
    {
        foreach (var data in Shown)
            if (Relation.With(data.Mycode).IsYellOff) await Relation.RenewAsync(network, data.Mycode);
    }

    /// <summary>With a new day every friend can be sent a yell again.</summary>
    public void BeginDay()
    {
        foreach (var data in Shown.Where(data => data is { FriendStatus.CurrentValue: FriendStatus.Friend, IsBlocking.CurrentValue: false }))
            Relation.With(data.Mycode).YellButton.Value = SendButtonStatus.CanSend;
    }

    public void Clear() => currentData = null;

    public void Dispose() => currentData = subData = null;

    void UpdateOwn(Action<ProfileData> change)
    {
        foreach (var own in Shown.Where(data => data.Myself)) change(own);
    }
}
