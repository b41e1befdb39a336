/*
 * Loads a profile, shows it in a ProfileLayer and passes the buttons chosen there to the given
 * action. The model is asked first and the layer opened only on success, so a failed load opens
 * nothing. Copying the code is dealt with here and doesn't reach the action.
 */
namespace Varnel.Ostrel.Friends;

/// <summary>Opens a player's profile, and hands each choice made there to its owner.</summary>
public sealed class ProfileHandler(ProfileModel model, IAppHandlers handlers, Action<ProfileActionType, IProfileData> action)
    : AbstractHandler(handlers)
{
    /// <summary>
    /// The layer whose signals are already subscribed to.
    /// </summary>
    ProfileLayer? profileLayer;

    public void Open(string mycode, bool hideFriendButton = false) => OpenProfileAsync(mycode, hideFriendButton).Forget(Gone);

    /// <summary>Opens the own profile with its editor over it.</summary>
    public void OpenWithEdit() => OpenWithEditAsync().Forget(Gone);

    public void Close() => CloseScreens();

    async Task OpenWithEditAsync()
    {
        // Null means that no profile was loaded, and then the editor isn't asked for either.
        if (await OpenProfileAsync(UserModel.Account.Mycode, hideFriendButton: false) is { } own)
            action(ProfileActionType.Edit, own);
    }

    async Task<IProfileData?> OpenProfileAsync(string mycode, bool hideFriendButton)
    {
        if (mycode == "" || await model.LoadProfileAsync(mycode) is not { } profile) return null;

        var layer = await OpenAsync<ProfileLayer>();
        // The player is already at this host's place, so a visit button would lead nowhere new.
        var isHost = model.SubData is { Myself: false } host && host.Mycode == mycode;
        layer.Setup(profile, hideFriendButton, hideVisitButton: isHost, UserModel.Tutorial.Completed);
        // The same layer can come back for another profile. Setup has refreshed it, and
        // subscribing again would run each choice twice.
        if (layer == profileLayer) return profile;

        profileLayer = layer;
        layer.CopyMycodeObservable.Subscribe(_ => CopyMycode(layer.Profile)).AddTo(layer);
        // Reads layer.Profile on the click, so a reused layer reports the profile that it shows
        // now.
        layer.SelectTypeObservable.Subscribe(type => action(type, layer.Profile)).AddTo(layer);
        layer.OnCloseAction(() =>
        {
            // A profile loaded since then belongs to another showing and must stay in the model.
            if (model.CurrentData == layer.Profile) model.Clear();
        });
        return profile;
    }

    void CopyMycode(IProfileData profile)
    {
        if (!profile.Myself) return;
        Clipboard.Text = profile.Mycode;
        Service.Header.AddToast(ToastType.Check, "コピーしました", ToastTag.TextCopy);
    }
}
