namespace Varnel.Ostrel;

/// <summary>Downloads that the player watches, and the clearing of the cache.</summary>
public sealed class LocalAssetService(LayerHandler layer, AssetHandler asset, Action<string> deeplinkAction)
{
    const double FadeTime = 0.25;

    bool hasAgreed;

    /// <param name="displaySize">Shows megabytes instead of a percentage.</param>
    /// <param name="displayMessage">Shows the warning at length.</param>
    public readonly record struct DownloadDisplayParam(bool displaySize, bool displayMessage, bool fadeIn, bool fadeOut);

    /// <summary>Gives whether something couldn't be loaded; of anything but thumbnails the application has told the player by then.</summary>
    public async Task<bool> DownloadAssetAsync(IReadOnlyCollection<string> requestList, DownloadDisplayParam param)
    {
        var fade = param.fadeIn ? await layer.AddCurtainAsync() : null;
        if (fade is not null) await fade.FadeIn(FadeTime);

        using var hidden = layer.HideLoading();
        var progress = await layer.OpenAsync<ProgressLayer>();
        Device.KeepAwake = true;
        try
        {
            var failed = false;
            using var errors = asset.ErrorObservable.Subscribe(_ => failed = true);
            var load = asset.LoadAssetBundlesAsync(requestList);
            progress.Setup(asset.GetProgress(), param.displaySize, asset.CalcDownloadSize(requestList), param.displayMessage);
            await load;
            return failed;
        }
        finally
        {
            Device.KeepAwake = false;
            if (fade is null || !param.fadeOut) progress.Close();
            else
            {
                await progress.CloseWait();
                await fade.FadeOut(FadeTime);
            }
        }
    }

    /// <summary>The screen stays covered, since the next scene follows.</summary>
    public Task<bool> DownloadLoginAssetAsync(IReadOnlyCollection<string> requests, bool displaySize) =>
        DownloadAssetAsync(requests, new(displaySize, displayMessage: true, fadeIn: true, fadeOut: false));

    /// <summary>What is still missing to show these items. Without any no screen opens.</summary>
    public async Task<bool> DownloadItemAssetAsync(IEnumerable<string> requestIds)
    {
        var missing = asset.GetNotCachedItemAssetBundles(requestIds).ToList();
        return missing.Count > 0 && await DownloadAssetAsync(missing, default);
    }

    /// <summary>Offers to download all that isn't on the device yet.</summary>
    public void DownloadNonCacheAssetRequest()
    {
        OpenAsync().Forget();

        async Task OpenAsync()
        {
            using (await layer.HoldLoadingAsync()) await asset.LoadManifestAsync();

            // Without the lists everything would count as downloaded. The player has been told of the failure.
            if (!asset.IsValid) return;

            var missing = asset.GetNotCachedAllAssetBundles().ToList();
            var confirm = await layer.OpenAsync<AssetDownloadConfirmLayer>();
            confirm.Show(asset.CalcDownloadSize(missing), missing.Count > 0);
            confirm.Setup(() => DownloadAllAsync(confirm).Forget());
        }
    }

    /// <summary>Asks first. The title then clears the cache, since nothing there needs it.</summary>
    public void CacheClearConfirm()
    {
        OpenAsync().Forget();

        async Task OpenAsync()
        {
            var confirm = await layer.AddLayerAsync<ConfirmBottomLayer>(LayerType.Front, SubLayerType.CacheClear);
            confirm.Setup(() =>
            {
                hasAgreed = true;
                confirm.Close();
                deeplinkAction("jump/Title/cache_clear");
            });
        }
    }

    /// <summary>Anybody can write a link to the title, so one that the player hasn't agreed to asks first.</summary>
    public void FollowCacheClear()
    {
        if (hasAgreed) CacheClear();
        else CacheClearConfirm();
        hasAgreed = false;
    }

    public void CacheClear()
    {
        ClearAsync().Forget();

        async Task ClearAsync()
        {
            bool cleared;
            using (await layer.HoldLoadingAsync()) cleared = await asset.CacheClear();
            await TellAsync(cleared ? "キャッシュを削除しました" : "キャッシュの削除に失敗しました", failed: !cleared);
        }
    }

    async Task DownloadAllAsync(AssetDownloadConfirmLayer confirm)
    {
        var leadsToTitle = false;
        using var errors = asset.ErrorObservable.Subscribe(error => leadsToTitle |= !error.IsOfThumbnail);
        var failed = await DownloadAssetAsync(
            [.. asset.GetNotCachedAllAssetBundles()], new(displaySize: true, displayMessage: true, fadeIn: true, fadeOut: true));
        if (leadsToTitle) return;

        var missing = asset.GetNotCachedAllAssetBundles().ToList();
        confirm.Show(asset.CalcDownloadSize(missing), missing.Count > 0);
        await TellAsync(failed ? "一部の画像をダウンロードできませんでした\nもう一度お試しください" : "ダウンロードが完了しました", failed);
    }

    async Task TellAsync(string text, bool failed)
    {
        var popup = await layer.AddPopupLayer(LayerType.Front);
        popup.SetupNotifyOnly(text, static () => { });
        popup.ShowFace(failed ? PopupFace.Worried : PopupFace.Glad);
    }
}
