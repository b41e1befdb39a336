namespace Varnel.Ostrel;

using System.Globalization;
using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Settings;

/// <summary>
/// Where play starts: signs the player in, loads what belongs to the player and leads into the room.
/// Failures of the running game lead back here.
/// </summary>
public sealed class TitleScene : AbstractScene
{
    /// <summary>Megabytes from which the player is asked first.</summary>
    const double AskSize = 3;

    static readonly string[] neededBundles =
        ["system/", "common", "objects/", "animation/", "sound/bgm/", "sound/se/", "sound/jingle/", "sound/voice/"];
    static readonly string[] laterBundles = ["animation/debug", "sound/bgm/event_"];

    SettingHandler? settingHandler;
    IncludeSoundAssets? included;
    TitleLayer title = null!;

    /// <summary>The stored account, if the server has refused it. That must not keep its player out for good.</summary>
    string refusedUid = "";

    bool HasAccount => UserModel.Account.Uid != "";
    bool WasRefused => HasAccount && UserModel.Account.Uid == refusedUid;
    NetworkSession Session => Provider.Session!;

    protected override async Task Load((string Key, object Value)[] args)
    {
        TemporaryData.Dispose();
        Provider.UpdateNetwork(null);
        Provider.ResetUserData();
        AssetLoader.RawImage.ClearCache(force: false);
        await LayerHandler.ClearLayerAsync(LayerType.Back, LayerType.Middle, LayerType.Front);
        // Nothing else may have been downloaded yet, and the first tap already sounds.
        included = await Bundle.Builtin.LoadAsync<IncludeSoundAssets>("Config/IncludeSoundAssets");
        AssetLoader.Sound.SetCache(SoundGroup.SystemSe, included?.SeAssets ?? []);

        var settings = settingHandler = new(AppHandlers, SoundHandler.Volume);
        var skin = await Service.EventSkin.GetCurrentTitleSkin(TimeUtility.UtcDateTimeToServerTime(Time.UtcNow));
        var login = args.Last<bool?>("shouldActiveLogin");
        title = await OpenAsync<TitleLayer>();
        title.SetSkin(skin);
        title.Setup(Device.Version, HasAccount);
        if (login is { } active) title.SetActiveLoginButton(active);
        refusedUid = login == true ? UserModel.Account.Uid : "";

        // The three ways in share one turn, so that none begins while another runs.
        Observable.Merge(
                title.StartObservable.Select<Unit, Func<Task>>(_ => StartAsync),
                title.SignupObservable.Select<Unit, Func<Task>>(_ => SignUpAsync),
                title.LoginObservable.Merge(settings.LoginObservable).Select<Unit, Func<Task>>(_ => TransferAsync))
            .SubscribeFlow(wayIn => wayIn()).AddTo(title);
        title.OpenSettingObservable.Subscribe(_ => settings.Open()).AddTo(title);
        title.OpenInfoObservable.Subscribe(_ => settings.OpenNotice()).AddTo(title);
    }

    protected override void Open()
    {
        BackKeyIgnore = false;
        UserEventTracker.Start();
        AssetLoader.Clear(force: true);
        AvorinCreator.Clear();
        Service.Header.CloseHeader(force: true);
        SoundHandler.PlayBgm(included?.BgmAssets.Find(clip => clip.Name == BgmType.Title.ToName()));
        SchemeAction(SchemeParameter);
    }

    protected override async Task Unload()
    {
        settingHandler?.Dispose();
        settingHandler = null;
        LayerHandler.ForceRemoveLayer(LayerType.Front, SubLayerType.AssetDownload, SubLayerType.CacheClear);
        LayerHandler.ForceRemoveLayer(LayerType.Curtain, SubLayerType.Progress);
        AssetLoader.Clear(force: false);
        await base.Unload();
    }

    protected override void OnBack() => AskToQuitAsync().Forget(Gone);

    protected override void SchemeAction(string scheme)
    {
        if (scheme.Split('/', StringSplitOptions.RemoveEmptyEntries) is ["cache_clear", ..]) Service.LocalAsset.FollowCacheClear();
    }

    async Task AskToQuitAsync()
    {
        if (await ConfirmAsync(title: "", body: "アプリを終了しますか？")) ApplicationQuit();
    }

    async Task StartAsync()
    {
        const string Question = "このアカウントではログインできませんでした。\n新しいアカウントではじめると、\nいまのアカウントには戻れません。";
        if (WasRefused && await ConfirmAsync(title: "ログインできません", Question, yes: "新しくはじめる", no: "もう一度ためす"))
        {
            await SignUpAsync();
            return;
        }

        SoundHandler.PlaySystemSe(SeType.Start.ToName());
        if (await IsServerClosedAsync()) return;

        await EnterAsync(await TryLoginAsync(Session.SignInAsync), "ログインに失敗しました");
    }

    async Task SignUpAsync()
    {
        SoundHandler.PlaySystemSe(SeType.Start.ToName());
        if (await IsServerClosedAsync()) return;

        var terms = await OpenAsync<AgreePopup>();
        await terms.AnswerAsync<Unit>(agree => terms.Setup(() => agree(Unit.Default), page => settingHandler?.OpenWebViewPopup(page)));
        await EnterAsync(await TryLoginAsync(Session.SignUpAsync), "アカウントの作成に失敗しました");
    }

    /// <summary>Takes over an account from another device. It asks again as long as id or password are wrong.</summary>
    async Task TransferAsync()
    {
        const string Question = "別のデータを引き継ぐと、\n登録したID・パスワードがなければ\nいまのアカウントに戻れません。";
        if (HasAccount && !WasRefused && !await ConfirmLossAsync(Question, yes: "引き継ぐ", no: "キャンセル")) return;

        var login = (Id: "", Password: "");
        for (var wasWrong = false; !await IsServerClosedAsync(); wasWrong = true)
        {
            var popup = await OpenAsync<LoginPopupLayer>();
            login = await popup.AnswerAsync<(string, string)>(
                answer => popup.Setup(wasWrong, login.Id, login.Password, (id, password) => answer((id, password))));

            var failure = await TryLoginAsync((done, failed) => Session.SignInAsync(login.Id, login.Password, done, failed));
            if (failure is GrpcClientException { StatusMessage: "AccountInvalidLoginIDorPassword" })
            {
                CloseConnectingLayer();
                continue;
            }

            await EnterAsync(failure, "ログインに失敗しました");
            return;
        }
    }

    /// <summary>True when nothing can be done now; the player has been told.</summary>
    async Task<bool> IsServerClosedAsync()
    {
        const string Maintenance = "現在メンテナンス中です。\nサービス再開まで\nしばらくお待ちください。\n詳しくはお知らせをご確認ください。";
        var status = await Network.CheckMaintenanceAsync();
        if (status == MaintenanceStatus.Error) Provider.AddErrorPopup(new() { Title = "通信エラー", Message = "通信エラーが発生しました" });
        if (status == MaintenanceStatus.Valid && await OfferAsync(Maintenance, "お知らせへ"))
            Device.OpenUrl(ExternalUrl.GetURL(ExternalUrlPage.Maintenance));
        return status != MaintenanceStatus.None;
    }

    /// <summary>Sets the clock and signs in; returns the failure, if any. The loading indicator stays for the next step.</summary>
    async Task<Exception?> TryLoginAsync(Func<Action, Action<Exception>, Task> signIn)
    {
        Provider.ResetUserData();
        await OpenConnectingLayer();
        return await FailureOfAsync(Provider.RegularUpdateAsync) ?? await FailureOfAsync(signIn);
    }

    /// <summary>Ends as cancelled if neither callback runs: then the player has been told, and the title loads anew.</summary>
    internal static async Task<Exception?> FailureOfAsync(Func<Action, Action<Exception>, Task> step)
    {
        var succeeded = false;
        Exception? failure = null;
        await step(() => succeeded = true, error => failure = error);
        return succeeded ? null : failure ?? throw new OperationCanceledException();
    }

    /// <summary>After a login: loads the player's data and assets and goes on into the game, or reports why not.</summary>
    async Task EnterAsync(Exception? loginFailure, string loginFailureText)
    {
        var from = title;
        var failure = loginFailure ?? await ReloadAsync(reloadAsset: true);
        CloseConnectingLayer();
        from.Gone.ThrowIfCancellationRequested();

        if (loginFailure == null) refusedUid = "";
        LayerHandler.Find<SettingLayer>()?.Close();  // its entries may be the former player's

        // An account may have come meanwhile, which another sign-up would replace.
        if (HasAccount)
        {
            title.ShowAccount(hasAccount: true);
            title.SetActiveLoginButton(WasRefused);
        }
        if (failure != null)
        {
            await ReportAsync(failure, loginFailure != null ? loginFailureText : "データの取得に失敗しました");
            return;
        }

        // What the load can do without may have failed, too.
        if (Provider.ReturnsToTitle || !await DownloadAsync(GetNonCacheAssetBundles())) return;

        from.Gone.ThrowIfCancellationRequested();
        await TransitionNextAsync();
    }

    async Task ReportAsync(Exception failure, string text)
    {
        if (failure is VersionException { Status: VersionStatus.LowerLimit })
        {
            var confirm = await OpenAsync<UpdateConfirmLayer>();
            if (await confirm.AnswerAsync<bool>(confirm.Setup)) Device.OpenUrl(ExternalUrl.GetStoreURL());
        }
        else if (failure is not GrpcClientException { IsShown: true })
        {
            var message = failure is GrpcClientException { IsDropped: false, Message: not "" } ? failure.Message : text;
            Provider.AddErrorPopup(new() { Title = "エラー", Message = message });
        }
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

    /// <summary>False if the player declines, or a failure leads back to the title.</summary>
    async Task<bool> DownloadAsync(List<string> missing)
    {
        if (missing.Count == 0) return true;

        var size = AssetLoader.CalcDownloadSize(missing);
        var question = "<size=32>アプリをプレイするために\n必要なデータをダウンロードします。</size>\n"
            + "<size=24><color=popup-text>Wi-Fi環境でのダウンロードを強くおすすめします。</color></size>\n<size=8>\n</size>"
            + $"<size=32><b>ダウンロードサイズ　約{size.ToString(CultureInfo.InvariantCulture)}MB</b></size>";
        var isLarge = size >= AskSize;
        if (isLarge && !await ConfirmAsync(title: "データダウンロード", question)) return false;

        await Service.LocalAsset.DownloadLoginAssetAsync(missing, isLarge);
        return !Provider.ReturnsToTitle;
    }

    async Task TransitionNextAsync()
    {
        try
        {
            await UserModel.Tutorial.LoadFlagForInitAsync();
        }
        catch (GrpcClientException)
        {
            Provider.AddErrorPopup(new() { Title = "エラー", Message = "データの取得に失敗しました", ReturnTitle = true });
            return;
        }

        if (!UserModel.Tutorial.Completed)
        {
            SceneHandler.LoadScene(SceneType.Tutorial, new SceneLoadParam(Color.White, useLayer: false));
            return;
        }

        TemporaryData.Add(TemporaryKey.FromTitleToPot, true);
        SceneHandler.LoadScene(SceneType.Pot);
    }
}
