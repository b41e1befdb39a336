namespace Varnel.Ostrel;

using System.Globalization;
using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Settings;

/// <summary>Where play starts: signs the player in, loads what belongs to the player and leads into the room. Failures of the running game lead back here.</summary>
public sealed class TitleScene : AbstractScene
{
    /// <summary>Megabytes from which the player is asked first.</summary>
    const double AskSize = 3;

    static readonly string[] neededBundles = ["system/", "common", "objects/", "animation/", "sound/bgm/", "sound/se/", "sound/jingle/", "sound/voice/"];
    static readonly string[] laterBundles = ["animation/debug", "sound/bgm/event_"];

    SettingHandler? settingHandler;
    IncludeSoundAssets? included;
    TitleLayer? title;

    bool HasAccount => UserModel.Account.Uid != "";

    protected override async Task Load((string Key, object Value)[] args)
    {
        TemporaryData.Dispose();
        Provider.UpdateNetwork(null);
        Provider.ResetUserData();
        AssetLoader.RawImage.ClearCache(false);
        await LayerHandler.ClearLayerAsync(LayerType.Back, LayerType.Middle, LayerType.Front);
        // Nothing else may have been downloaded yet, and the first tap already sounds.
        included = await Bundle.Builtin.LoadAsync<IncludeSoundAssets>("Config/IncludeSoundAssets");
        AssetLoader.Sound.SetCache(SoundGroup.SystemSe, included?.SeAssets ?? []);

        settingHandler = new SettingHandler(AppHandlers);
        settingHandler.LoginObservable.Subscribe(_ => OpenLoginPopup(false, "", "").Forget(Gone)).AddTo(this);

        var skin = await Service.EventSkin.GetCurrentTitleSkin(TimeUtility.UtcDateTimeToServerTime(Time.UtcNow));
        title = await LayerHandler.OpenAsync<TitleLayer>();
        title.SetSkin(skin);
        var login = args.FirstOrDefault(arg => arg.Key == "shouldActiveLogin").Value as bool?;
        // An account that the server refuses must not keep its player out: like a new player, this one can sign up or log in.
        title.Setup(Device.Version, HasAccount && login != true);
        if (login is { } active) title.SetActiveLoginButton(active);
        title.StartObservable.SubscribeAwait(_ => ActAsync(SignIn), AwaitOperation.Drop).AddTo(title);
        title.SignupObservable.SubscribeAwait(_ => ActAsync(OpenAgreePopup), AwaitOperation.Drop).AddTo(title);
        title.LoginObservable.SubscribeAwait(_ => OpenLoginPopup(false, "", ""), AwaitOperation.Drop).AddTo(title);
        title.OpenSettingObservable.Subscribe(_ => settingHandler.Open()).AddTo(title);
        title.OpenInfoObservable.Subscribe(_ => settingHandler.OpenNotice()).AddTo(title);
    }

    protected override void Open()
    {
        BackKeyIgnore = false;
        AssetLoader.Clear(true);
        AvorinCreator.Clear();
        SoundHandler.PlayBgm(included?.BgmAssets.Find(clip => clip.Name == BgmType.Title.ToName()));
        SchemeAction(SchemeParameter);
    }

    protected override async Task Unload()
    {
        settingHandler?.Dispose();
        settingHandler = null;
        LayerHandler.ForceRemoveLayer(LayerType.Back, SubLayerType.Title);
        LayerHandler.ForceRemoveLayer(LayerType.Front, SubLayerType.AssetDownload, SubLayerType.CacheClear);
        LayerHandler.ForceRemoveLayer(LayerType.Curtain, SubLayerType.Progress);
        AssetLoader.Clear(false);
        await base.Unload();
    }

    protected override void OnBack() => AskAsync("", "アプリを終了しますか？", quit =>
    {
        if (quit) ApplicationQuit();
    }).Forget(Gone);

    protected override void SchemeAction(string scheme)
    {
        if (scheme.Split('/', StringSplitOptions.RemoveEmptyEntries) is ["cache_clear", ..]) AppHandlers.Service.LocalAsset.CacheClear();
    }

    async Task ActAsync(Func<Task> act)
    {
        SoundHandler.PlaySystemSe(SeType.Start.ToName());
        if (!await CheckMaintenanceAsync()) await act();
    }

    /// <summary>True when nothing more can be done now; the player has been told.</summary>
    async Task<bool> CheckMaintenanceAsync()
    {
        switch (await Network.CheckMaintenanceAsync())
        {
            case MaintenanceStatus.Valid:
                var popup = await LayerHandler.AddPopupLayer();
                popup.SetupNotify("", "現在メンテナンス中です。\nサービス再開まで\nしばらくお待ちください。\n詳しくはお知らせをご確認ください。", "お知らせへ", read =>
                {
                    if (read) Device.OpenUrl(ExternalUrl.GetURL(ExternalUrlPage.Maintenance));
                });
                return true;
            case MaintenanceStatus.Error:
                Provider.AddErrorPopup(new() { Title = "通信エラー", Message = "通信エラーが発生しました" });
                return true;
            default:
                return false;
        }
    }

    async Task OpenAgreePopup()
    {
        var popup = await LayerHandler.OpenAsync<AgreePopup>();
        popup.Setup(() => SignUp().Forget(Gone), page => settingHandler?.OpenWebViewPopup(page));
    }

    async Task OpenLoginPopup(bool error, string id, string pass)
    {
        if (await CheckMaintenanceAsync()) return;

        var popup = await LayerHandler.OpenAsync<LoginPopupLayer>();
        popup.Setup(error, id, pass, (loginId, password) => SignIn(loginId, password).Forget(Gone));
    }

    Task SignUp() => EnterAsync((done, failed) => Session.SignUpAsync(done, failed), error => LoginFailed(error, "アカウントの作成に失敗しました"));

    Task SignIn() => EnterAsync((done, failed) => Session.SignInAsync(done, failed), error => LoginFailed(error, "ログインに失敗しました"));

    Task SignIn(string loginId, string password) => EnterAsync((done, failed) => Session.SignInAsync(loginId, password, done, failed),
        error => error is GrpcClientException { StatusMessage: "AccountInvalidLoginIDorPassword" } ? OpenLoginPopup(true, loginId, password) : LoginFailed(error, "ログインに失敗しました"));

    NetworkSession Session => Provider.Session!;

    /// <summary>Sets the clock, signs in and goes on. Until the next screen the player sees that something is going on.</summary>
    async Task EnterAsync(Func<Action, Action<Exception>, Task> enter, Func<Exception, Task> fail)
    {
        Provider.ResetUserData();
        await OpenConnectingLayer();
        Provider.RegularUpdate(true, () => enter(() => OnLogin().Forget(Gone), Failed).Forget(Gone), Failed);

        void Failed(Exception error)
        {
            CloseConnectingLayer();
            fail(error).Forget(Gone);
        }
    }

    /// <summary>Stays on the title, where an account may have come meanwhile: another sign-up would replace it.</summary>
    void Stay()
    {
        if (HasAccount) title.Live()?.Setup(Device.Version, true);
    }

    async Task LoginFailed(Exception error, string body)
    {
        Stay();
        if (error is not VersionException { Status: VersionStatus.LowerLimit })
        {
            Provider.AddErrorPopup(new()
            {
                Title = "エラー",
                Message = error is GrpcClientException { StatusCode: not GrpcClientException.Dropped, Message: not "" } told ? told.Message : body,
            });
            return;
        }

        var confirm = await LayerHandler.OpenAsync<UpdateConfirmLayer>();
        confirm.Setup(update =>
        {
            if (update) Device.OpenUrl(ExternalUrl.GetStoreURL());
        });
    }

    async Task OnLogin()
    {
        var failure = await ReloadAsync(true);
        // Who stays here must not make another account.
        title.Live()?.ShowAccount(true);
        if (failure != null)
        {
            CloseConnectingLayer();
            await LoginFailed(failure, "データの取得に失敗しました");
            return;
        }

        var missing = GetNonCacheAssetBundles();
        CloseConnectingLayer();
        if (missing.Count == 0) await TransitionNext();
        else await DownloadAssetConfirm(missing);
    }

    /// <summary>What play needs at once, and what the player owns.</summary>
    List<string> GetNonCacheAssetBundles()
    {
        var owned = UserModel.OwnItem.AllItems
            .Where(item => Master.Item.GetCategory(item.Id) is ItemCategory.Fashion or ItemCategory.Pot)
            .Select(item => item.Id)
            .Concat(UserFashionModel.DefaultFashionItem.Values);
        var skins = AssetLoader.GetNotCachedAssetBundles([.. Service.EventSkin.GetCurrentAssetBundleNames()], excludes: []);
        var needed = AssetLoader.GetNotCachedAssetBundles(neededBundles, laterBundles);
        return [.. needed.Union(skins).Union(AssetLoader.GetNotCachedItemAssetBundles(owned))];
    }

    async Task DownloadAssetConfirm(List<string> missing)
    {
        var size = AssetLoader.CalcDownloadSize(missing);
        if (size < AskSize)
        {
            await DownloadAsync(false);
            return;
        }

        await AskAsync("データダウンロード",
            "<size=32>アプリをプレイするために\n必要なデータをダウンロードします。</size>\n"
            + "<size=24><color=#999999>Wi-Fi環境でのダウンロードを強くおすすめします。</color></size>\n<size=8>\n</size>"
            + $"<size=32><b>ダウンロードサイズ　約{size.ToString(CultureInfo.InvariantCulture)}MB</b></size>",
            yes =>
            {
                if (yes) DownloadAsync(true).Forget(Gone);
                else Stay();
            });

        async Task DownloadAsync(bool displaySize)
        {
            var from = title;
            await AppHandlers.Service.LocalAsset.DownloadLoginAssetAsync(missing, displaySize);
            if (!Provider.ReturnsToTitle && from.Live() != null) await TransitionNext();
        }
    }

    async Task TransitionNext()
    {
        try
        {
            await UserModel.Tutorial.LoadFlagForInitAsync();
        }
        catch (Exception)
        {
            Provider.AddErrorPopup(new() { Title = "エラー", Message = "データの取得に失敗しました", ReturnTitle = true });
            return;
        }

        TemporaryData.Add(TemporaryKey.FromTitleToPot, true);
        SceneHandler.LoadScene(SceneType.Pot);
    }

    async Task AskAsync(string title, string body, Action<bool> answer)
    {
        var popup = await LayerHandler.AddPopupLayer();
        popup.SetupSelect(title, body, answer);
    }
}
