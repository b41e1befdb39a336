/*
 * Opens the settings menu and turns each chosen row into a screen, a web page, a signal or a call
 * to the home hub. Open and OpenLockSetting start the menu, whose rows come back through
 * OnSelectType. The screens follow one pattern: open the layer, hand it the current values and
 * callbacks, and tie subscriptions to the layer. Values come from LocalData or UserModel, and
 * changes return there through those callbacks. Where a method waits, it checks afterwards whether
 * the layer or button it needs is still there.
 */
namespace Varnel.Ostrel.Settings;

using Varnel.Ostrel.Memories;

/// <summary>The settings menu, and the screens and pages that it leads to.</summary>
public sealed partial class SettingHandler : AbstractHandler
{
    readonly Signal<Unit> loginSubject = new(), ngWordSubject = new();
    readonly Volume soundVolume;
    readonly Action<MainMenuType>? onSelect;

    /// <param name="onSelect">The home hub's menu. Without it the handler serves the title.</param>
    public SettingHandler(IAppHandlers handlers, Volume soundVolume, Action<MainMenuType>? onSelect = null) : base(handlers)
    {
        this.soundVolume = soundVolume;
        this.onSelect = onSelect;
    }

    public enum SettingType
    {
        Login, Account, MyCode, Sound, Notification, AssetDownload, CacheClear, Terms, Privacy, License,
        FAQ, Contact, VoziBalance, BlockList, Review, NgWord, Withdrawal, Photo, Twitter, Care,
    }

    public Observable<Unit> LoginObservable => loginSubject;
    public Observable<Unit> NgWordSubject => ngWordSubject;

    public void Open() => OpenMenuAsync().Forget(Gone);

    /// <summary>Opens the care locks, with the menu beneath them.</summary>
    public void OpenLockSetting() => OpenLockSettingAsync().Forget(Gone);

    public void OpenNotice() => OpenWebViewPopup(ExternalUrlPage.Notice);

    public void OpenWebViewPopup(ExternalUrlPage page) => OpenPageAsync(page).Forget(Gone);

    async Task OpenMenuAsync()
    {
        var layer = await OpenAsync<SettingLayer>();
        // A missing hub callback is what marks the title. Whether there is an account is read from
        // the stored Uid, not from UserModel.
        layer.Setup(isTitle: onSelect == null, hasAccount: LocalData.GetString(LocalSaveKey.Uid) != "", OnSelectType);
        layer.ShowMycode(LocalData.GetString(LocalSaveKey.MyCode));

        var notifications = UserModel.NotificationSetting;
        layer.ShowNotifications(notifications);
        // The model publishes after a load or a successful save, so the menu's mark follows the
        // server's answer and not the flip of a switch.
        notifications.SettingUpdatedObservable.Subscribe(_ => layer.ShowNotifications(notifications)).AddTo(layer);
    }

    async Task OpenLockSettingAsync()
    {
        await OpenMenuAsync();
        // If the care data can't be loaded this opens nothing, and the player is left with the
        // menu.
        await OpenCareAsync();
    }

    void OnSelectType(SettingType type)
    {
        switch (type)
        {
            // Only raises the signal; signing in is up to whoever has subscribed.
            case SettingType.Login: loginSubject.Raise(Unit.Default); break;
            case SettingType.Account: OpenAccountAsync().Forget(Gone); break;
            case SettingType.MyCode: OpenMyCodeAsync().Forget(Gone); break;
            case SettingType.Sound: OpenSoundAsync().Forget(Gone); break;
            case SettingType.Notification: OpenNotificationAsync().Forget(Gone); break;
            case SettingType.AssetDownload: Service.LocalAsset.DownloadNonCacheAssetRequest(); break;
            case SettingType.CacheClear: Service.LocalAsset.CacheClearConfirm(); break;
            case SettingType.Terms: OpenWebViewPopup(ExternalUrlPage.Terms); break;
            case SettingType.Privacy: OpenWebViewPopup(ExternalUrlPage.Privacy); break;
            case SettingType.License: OpenWebViewPopup(ExternalUrlPage.License); break;
            case SettingType.FAQ: Device.OpenUrl(ExternalUrl.GetURL(ExternalUrlPage.Faq)); break;
            case SettingType.Contact: OpenContact(); break;
            case SettingType.VoziBalance: OpenVoziBalanceAsync().Forget(Gone); break;
            // Without a hub this would do nothing, but the menu hides the row on the title, so it
            // can't be chosen there.
            case SettingType.BlockList: onSelect?.Invoke(MainMenuType.BlockList); break;
            case SettingType.Review: Device.OpenUrl(ExternalUrl.GetStoreURL()); break;
            case SettingType.NgWord: ngWordSubject.Raise(Unit.Default); break;
            case SettingType.Withdrawal: OpenWithdrawalPopupAsync().Forget(Gone); break;
            case SettingType.Photo: OpenPhotoAsync().Forget(Gone); break;
            case SettingType.Twitter: OpenTwitterSettingAsync().Forget(Gone); break;
            case SettingType.Care: OpenCareAsync().Forget(Gone); break;
        }
    }

    async Task OpenPageAsync(ExternalUrlPage page)
    {
        var layer = await OpenAsync<WebViewPopup>();
        layer.Setup(UserModel.Account.Mycode, UserModel.Account.EncMycode, page, cleanCache: true);
    }

    void OpenContact() => Device.OpenUrl(ExternalUrl.GetInquiryUrl(
        LocalData.GetString(LocalSaveKey.MyCode), LocalData.GetString(LocalSaveKey.EncTotalCharge),
        LocalData.GetInt(LocalSaveKey.Level), LocalData.GetString(LocalSaveKey.EncCreateTime)));

    async Task OpenSoundAsync()
    {
        var layer = await OpenAsync<SoundSettingLayer>();
        // A volume that was never saved starts at 1. The layer gets SaveVolume to store all three
        // at once, while the subscriptions below make a change audible without storing it.
        layer.Setup(
            LocalData.GetFloat(LocalSaveKey.VolumeBgm, 1), LocalData.GetFloat(LocalSaveKey.VolumeSe, 1),
            LocalData.GetFloat(LocalSaveKey.VolumeVoice, 1), SaveVolume);
        layer.BgmChanged.Subscribe(volume => soundVolume.Bgm = volume).AddTo(layer);
        // One slider drives three channels, which is why a single value is stored for them.
        layer.SeChanged.Subscribe(volume => soundVolume.SystemSe = soundVolume.CharacterSe = soundVolume.Jingle = volume).AddTo(layer);
        layer.VoiceChanged.Subscribe(volume => soundVolume.Voice = volume).AddTo(layer);
    }

    void SaveVolume(float bgmVolume, float seVolume, float voiceVolume)
    {
        LocalData.SetFloat(LocalSaveKey.VolumeBgm, bgmVolume);
        LocalData.SetFloat(LocalSaveKey.VolumeSe, seVolume);
        LocalData.SetFloat(LocalSaveKey.VolumeVoice, voiceVolume);
    }

    async Task OpenNotificationAsync()
    {
        // Signing in goes on without these settings, so they may still be missing.
        var model = UserModel.NotificationSetting;
        // An empty dictionary means not loaded, since a load gives each type an entry. If loading
        // fails too, the screen stays shut, because its Setup would throw on the first missing
        // type.
        if (model.PushTypeSetting.Count == 0 && await model.LoadSettingAsync() == null) return;

        var layer = await OpenAsync<NotificationSettingLayer>();
        layer.Setup(
            model, updateSettings: () => UserModel.UpdateNotificationSettingAsync().Forget(),
            openTimeSetLayer: time => PickTimeAsync(time).Forget(Gone));
    }

    /// <summary>
    /// Lets the player pick a new start or end. Applying 8:30 calls UpdateTime(8, 30), whose
    /// Changed signal makes the settings screen store and save it; then the picker closes and the
    /// button loses its highlight.
    /// </summary>
    async Task PickTimeAsync(QuietTimeButton time)
    {
        var picker = await OpenAsync<TimeSetScrollLayer>();
        // The settings screen may have gone while the picker was opening, and then there is no
        // button to take a time.
        if (time.Live() == null)
        {
            picker.Close(force: true);
            return;
        }

        picker.Setup(time.Hour, time.Minute, onApply: time.UpdateTime, onClose: () => time.Live()?.Deselect());
        await picker.WaitTransition();
        // If the picker began to close during its transition, Deselect has already taken the
        // highlight back. Raising it now would leave it on the closing picker, with no further
        // call to return it.
        if (!picker.IsClosing) time.Live()?.RaiseAbove(picker.Node);
    }

    async Task OpenPhotoAsync()
    {
        var model = UserModel.PhotoSetting;
        var layer = await OpenAsync<PhotoSettingLayer>();
        layer.Setup(model.MemoriesPhotoTypeSetting, model.SettingUpdatedObservable, model.SetSetting);
        // The layer changes the model through SetSetting; the server is only told when the layer
        // signals an update.
        layer.UpdateSettingsObservable.Subscribe(_ => model.UpdateSettingAsync().Forget()).AddTo(layer);
    }

    async Task OpenVoziBalanceAsync()
    {
        var layer = await OpenAsync<VoziBalanceMenuLayer>();
        var wallet = UserModel.Wallet;
        if (wallet.CurrencyDirty) await wallet.LoadBalanceAsync();
        // The layer is already open while the balance loads, so the player may have closed it by
        // now. The outcome of the load isn't checked: what the wallet holds is shown.
        layer.Live()?.Show(wallet.ChangedVoziInfo.CurrentValue);
    }

    async Task OpenCareAsync()
    {
        // Locks that were never seen would be saved as open.
        var care = UserModel.Care;
        if (!await care.LoadMissingAsync()) return;

        // Shared by the layer, which is given it to work on, and by the callback below, which
        // reads the result from it.
        var locks = new EquipLocks(care.CareEquipLockItemTypes, care.CareEquipLockItems, UserModel.Fashion.Coordinates, Master.Item);
        var layer = await OpenAsync<CareSettingLayer>();
        layer.Setup(UserModel.Account.PelorinNames, UserModel.Account.PelorinThumb, locks, updateSettings: () =>
        {
            // Without a changed lock no request is sent.
            if (locks.IsChanged) care.UpdateEquipLockSettingAsync(locks.ItemTypeLockSettings, locks.ItemIdSettings()).Forget();
        });
    }
}
