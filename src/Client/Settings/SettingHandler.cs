namespace Varnel.Ostrel.Settings;

/// <summary>The settings menu and the web pages that it leads to.</summary>
public sealed class SettingHandler(IAppHandlers handlers) : AbstractHandler(handlers)
{
    readonly Signal<Unit> loginSubject = new();

    public enum SettingType
    {
        Login, Account, MyCode, Sound, Notification, AssetDownload, CacheClear, Terms, Privacy, License,
        FAQ, Contact, VoziBalance, BlockList, Review, NgWord, Withdrawal, Photo, Twitter, Care,
    }

    public Observable<Unit> LoginObservable => loginSubject;

    public void Open() => OpenMenuAsync().Forget(Gone);

    public void OpenNotice() => OpenWebViewPopup(ExternalUrlPage.Notice);

    public void OpenWebViewPopup(ExternalUrlPage page) => OpenPageAsync(page).Forget(Gone);

    async Task OpenMenuAsync()
    {
        var layer = await OpenAsync<SettingLayer>();
        layer.Setup(OnSelectType);
    }

    async Task OpenPageAsync(ExternalUrlPage page)
    {
        var layer = await OpenAsync<WebViewPopup>();
        layer.Setup(UserModel.Account.Mycode, UserModel.Account.EncMycode, page, cleanCache: true);
    }

    void OnSelectType(SettingType type)
    {
        switch (type)
        {
            case SettingType.Login: loginSubject.Raise(Unit.Default); break;
            case SettingType.AssetDownload: Handlers.Service.LocalAsset.DownloadNonCacheAssetRequest(); break;
            case SettingType.CacheClear: Handlers.Service.LocalAsset.CacheClearConfirm(); break;
            case SettingType.Terms: OpenWebViewPopup(ExternalUrlPage.Terms); break;
            case SettingType.Privacy: OpenWebViewPopup(ExternalUrlPage.Privacy); break;
            case SettingType.License: OpenWebViewPopup(ExternalUrlPage.License); break;
        }
    }
}
