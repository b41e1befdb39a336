namespace Varnel.Ostrel;

using System.Security;
using Corvel.Asset;
using Varnel.Ostrel.Master;

/// <summary>The one way to assets: a waiter for each kind, remote pictures, and the caches on the device.</summary>
public sealed class AssetHandler : IDisposable
{
    const int DownloadParallelCount = 4, DownloadTimeout = 120;
    const int LoadParallelCount = 6, LoadTimeout = 30;
    const string FashionIdKey = "-F", FashionAssetKey = "fashion";
    const string PotIdKey = "-P", PotAssetKey = "pot";

    /// <summary>Bundles that stay loaded once they are.</summary>
    static readonly string[] CommonAssetBundles = ["common", "sound/bgm/"];

    /// <summary>Bundles that come only when they are needed, never with all others.</summary>
    static readonly string[] DownloadExcludes =
    [
        "animation/debug", "sound/bgm/event_", "eventskin/", "loginbonus/", "fashion/items/9999", "pot/items/1001-4",
        "event_ticket/thumbs", "fruit/thumbs", "badge/thumbs", "system/thumbs",
    ];

    readonly AssetBundleHandler handler;
    readonly Signal<Unit> cleared = new();
    int hurries;

    public AssetHandler(string baseUrl, string[] nginxDomains, SecureString pass, string cachePath)
    {
        handler = new(
            new(baseUrl, AssetHelper.AssetBundleFolderName, DownloadParallelCount, DownloadTimeout, CommonAssetBundles,
                AssetHelper.AssetBundleManifestRoutesName, AssetHelper.AssetBundleSizeManifestName, AssetHelper.AssetBundleCrcManifestName,
                cachePath, password: null),
            new(baseUrl, AssetHelper.AssetBundleCrcManifestEncryptedName, pass, AssetHelper.AssetBundleFolderName));

        Template = Add(new AssetCacheWaiter<Node>("", 10));
        Animation = Add(new AnimationWaiter("animation", 20, Template));
        SelfAvorinItem = Add(new Q7AssetCacheWaiter<Node>("fashion/items/", 60));
        AvorinItem = Add(new Q7AssetWaiter<Node>("fashion/items/", SelfAvorinItem));
        SelfPotItem = Add(new Q7AssetCacheWaiter<Node>("pot/items/", 20));
        PotItem = Add(new Q7AssetWaiter<Node>("pot/items/", SelfPotItem));
        NonCacheTemplate = Add(new AssetWaiter<Node>(""));
        Sprite = Add(new SpriteWaiter());
        Sound = Add(new SoundWaiter());
        DataAsset = Add(new AssetWaiter<Thing>(""));
        AssetBundleLoader = Add(new AssetWaiter<Bundle>(""));

        RawImage = new(Files.Cache, 30, nginxDomains);
        PhotoImage = new(Path.Combine(Files.Cache, "mlp"), cacheDay: 7);
        LocalMaster = new(Path.Combine(Files.Cache, "lmc"), pass);
    }

    public AssetCacheWaiter<Node> Template { get; }
    public AnimationWaiter Animation { get; }

    /// <summary>Avatar items by id: the player's own, which are remembered, and everybody else's.</summary>
    public Q7AssetCacheWaiter<Node> SelfAvorinItem { get; }
    public Q7AssetWaiter<Node> AvorinItem { get; }

    /// <summary>Room items by id, in the same way.</summary>
    public Q7AssetCacheWaiter<Node> SelfPotItem { get; }
    public Q7AssetWaiter<Node> PotItem { get; }

    public AssetWaiter<Node> NonCacheTemplate { get; }
    public SpriteWaiter Sprite { get; }
    public SoundWaiter Sound { get; }
    public AssetWaiter<Thing> DataAsset { get; }
    public AssetWaiter<Bundle> AssetBundleLoader { get; }
    public RawImageLoader RawImage { get; }
    public Memories.LocalPhotoImageLoader PhotoImage { get; }
    public LocalMasterCacheLoader LocalMaster { get; }

    /// <summary>Whether it is known what the content server offers.</summary>
    public bool IsValid => handler.IsValid;

    public Observable<LoadException> ErrorObservable => handler.ErrorObservable;

    public Task LoadManifestAsync() => handler.LoadManifestHashAsync();

    public void ChangeBaseUrl(string baseUrl) => handler.ChangeBaseUrl(baseUrl);

    public void ChangeNginxDomains(string[] nginxDomains) => RawImage.ChangeNginxDomains(nginxDomains);

    public void OverrideRoutesStatus(string routesName, bool useFixed) => handler.ChangeRoutesStatus(routesName, useFixed);

    public void SetRemoteParameter() => handler.SetDownloadParameter(DownloadParallelCount, DownloadTimeout);

    public void SetLocalParameter() => handler.SetDownloadParameter(LoadParallelCount, LoadTimeout);

    /// <summary>Until the result is disposed, assets come as fast as they can, and frames may take long. For work behind a cover.</summary>
    public IDisposable Hurry()
    {
        handler.SetHurried(++hurries > 0);
        return Disposable.Create(() => handler.SetHurried(--hurries > 0));
    }

    public long GetAssetBundleSize(string key) => handler.GetAssetBundleSize(key);

    public IEnumerable<string> GetAssetBundleNames(string key) => handler.GetAssetBundleNames(key);

    public IEnumerable<string> GetNotCachedAssetBundles(IReadOnlyCollection<string> keys, IReadOnlyCollection<string> excludes) =>
        handler.GetNotCachedAssetBundles(keys, excludes);

    public IEnumerable<string> GetNotCachedAllAssetBundles() =>
        handler.GetNotCachedAllAssetBundles(false)
            .Where(name => !DownloadExcludes.Any(key => name.StartsWith(key, StringComparison.Ordinal)));

    /// <summary>What must still be downloaded to show these items.</summary>
    public IEnumerable<string> GetNotCachedItemAssetBundles(IEnumerable<string> ids)
    {
        var keys = ids.SelectMany(id => id.EndsWith(FashionIdKey, StringComparison.Ordinal) ? GetRequestKeys(FashionAssetKey, id)
            : id.EndsWith(PotIdKey, StringComparison.Ordinal) ? GetRequestKeys(PotAssetKey, id) : []).ToHashSet();
        return handler.GetNotCachedAssetBundles(keys, []).Distinct();
    }

    /// <summary>An item's three bundles: its object, its small and its large picture.</summary>
    public static IEnumerable<string> GetRequestKeys(string key, string id) =>
        ItemBundle.Group(id) is not "" and var group ? [$"{key}/items/{group}", $"{key}/thumbs_s/{group}", $"{key}/thumbs_l/{group}"] : [];

    /// <summary>Megabytes with one decimal, never less than it is.</summary>
    public double CalcDownloadSize(IEnumerable<string> requests) =>
        Math.Ceiling(requests.Distinct().Sum(GetAssetBundleSize) * 10 / (1024.0 * 1024)) / 10;

    /// <summary>
    /// Ends when every bundle has come or was given up, of which <see cref="ErrorObservable"/> tells.
    /// Ends as cancelled when everything is cleared meanwhile.
    /// </summary>
    public async Task LoadAssetBundlesAsync(IEnumerable<string> requests)
    {
        var dropped = false;
        using var clearing = cleared.Subscribe(_ => dropped = true);
        SetRemoteParameter();
        await Task.WhenAll(requests.Select(name => AssetBundleLoader.LoadAsync(name, "", "").TakeUntil(cleared).LastOrDefaultAsync()));
        SetLocalParameter();
        if (dropped) throw new OperationCanceledException();
    }

    /// <summary>Tells once what assets the bundles hold.</summary>
    public Observable<string[]> GetAssetNamesObservable(IEnumerable<string> assetBundleNames) =>
        Observable.ZipLatest(assetBundleNames.Select(name => AssetBundleLoader.LoadAsync(name, "", "")
            .Select(_ => handler.GetAllAssetNames(name).Select(asset => asset[(asset.LastIndexOf('/') + 1)..]))))
            .Select(lists => lists.SelectMany(names => names).ToArray());

    /// <summary>Reads an asset that lies on the device, without asking any server. Null when it isn't there.</summary>
    public async Task<T?> LoadCacheAssetAsync<T>(string assetBundleName, string assetName) where T : Thing
    {
        var name = assetBundleName.ToLowerInvariant();
        if (handler.GetCacheHash(name) is var hash && hash == default) return null;

        Bundle? bundle = null;
        try
        {
            using (var file = File.OpenRead(handler.GetCachePath(name, hash)!))
                bundle = await Bundle.LoadAsync(file, handler.GetCachedCrc(name));
            var asset = bundle is null ? null : await bundle.LoadAsync<T>(assetName);
            bundle?.Unload(false);
            return asset;
        }
        catch (Exception failure)
        {
            Log.Error($"{name}: {failure.Message}");
            bundle?.Unload(true);
            return null;
        }
    }

    /// <summary>For what was asked for and isn't there yet.</summary>
    public LoadProgress GetProgress()
    {
        handler.ResetProgressCount();
        var (bundles, assets) = handler.GetRequestCount();
        var progress = new LoadProgress(bundles, assets);
        progress.SetObservable(handler.DownloadedCount, handler.AssetLoadedCount);
        return progress;
    }

    /// <summary>False when not everything on the device could be deleted.</summary>
    public async Task<bool> CacheClear()
    {
        RawImage.ClearCache(force: true);
        LocalMaster.ClearCache();
        return await handler.CacheClear();
    }

    public void Compress()
    {
        Animation.Compress();
        SelfAvorinItem.Compress();
        SelfPotItem.Compress();
        Template.Compress();
        Sprite.ClearCache();
        RawImage.Compress();
        Sound.Compress();
    }

    /// <summary>Drops what was asked for. By force it also forgets what was loaded, and what the server offers.</summary>
    public void Clear(bool force)
    {
        if (force)
        {
            Animation.ClearCache();
            SelfAvorinItem.ClearCache();
            SelfPotItem.ClearCache();
            Template.ClearCache();
            Sprite.ClearCache();
        }
        RawImage.Clear();
        handler.Clear(force);
        cleared.Raise(default);
    }

    public void UnloadBgmAssetBundle(string bgmName)
    {
        if (!string.IsNullOrEmpty(bgmName)) handler.ForceUnloadAssetBundle("sound/bgm/" + bgmName);
    }

    public void Dispose()
    {
        RawImage.Dispose();
        handler.Dispose();
    }

    T Add<T>(T waiter) where T : IAssetWaiter
    {
        handler.AddWaiter(waiter);
        return waiter;
    }
}
