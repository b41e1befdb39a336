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
        Relation.With(mycode).Status.Value = FriendStatus.Applying;
        await Relation.RenewAsync(network, mycode);
    }

    /// <summary>After a purchase, and with a new day, the player may send more yells.</summary>
    public async Task RenewYellsAsync()
    {
        Relation.LearnYells(areSpent: false);
        foreach (var data in Shown)
            if (data is { FriendStatus.CurrentValue: FriendStatus.Friend, YellButtonStatus.CurrentValue: not SendButtonStatus.CanSend })
                await Relation.RenewAsync(network, data.Mycode);
    }

    public void Clear() => currentData = null;

    public void Dispose() => currentData = subData = null;

    void UpdateOwn(Action<ProfileData> change)
    {
        foreach (var own in Shown.Where(data => data.Myself)) change(own);
    }
}
