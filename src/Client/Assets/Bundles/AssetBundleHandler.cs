namespace Corvel.Asset;

using Corvel.Net;

/// <summary>
/// Fetches what the waiters ask for: takes bundles from the disk or the server, loads assets out of them and lets go of what nobody needs.
/// Failures are answered with none and told to <see cref="ErrorObservable"/>.
/// </summary>
public sealed class AssetBundleHandler : IDisposable
{
    const int Retries = 2;
    const double RetryPause = 0.3;

    readonly AssetBundleHandlerParam param;
    readonly AssetBundleManifestHandler manifestHandler;
    readonly CachedManifestHandler cachedManifestHandler;
    readonly AssetBundleCacheHandler cache;
    readonly ParallelWebRequest<Bundle> downloadHandler;
    readonly AssetLoadHandler assetLoadHandler;
    readonly WaiterBridge waiterBridge;
    readonly CancellationTokenSource ended = new();
    readonly Signal<LoadException> errorSubject = new();

    public AssetBundleHandler(AssetBundleHandlerParam param, CachedManifestHandlerParam cacheParam)
    {
        this.param = param;
        manifestHandler = new(param, Device.Version);
        cachedManifestHandler = new(cacheParam, param.cachePath);
        cache = new(param.cachePath);
        downloadHandler = new(param.baseUrl, param.parallelCount, param.timeout);
        assetLoadHandler = new(param.commonAssetBundles);
        waiterBridge = new(this);
        downloadHandler.DownloadedObservable.Subscribe(OnCompleteDownload);
        downloadHandler.ErroredObservable.Subscribe(OnDownloadError);
        assetLoadHandler.LoadObservable.Subscribe(OnLoadedObject);
        assetLoadHandler.ErrorObservable.Subscribe(OnAssetLoadError);
    }

    public Observable<LoadException> ErrorObservable => errorSubject;
    public ReadOnlyReactiveProperty<float> DownloadedCount => downloadHandler.DownloadedCount;
    public ReadOnlyReactiveProperty<float> AssetLoadedCount => assetLoadHandler.LoadedCount;

    /// <summary>Without manifests every bundle counts as cached and has no size.</summary>
    public bool IsValid => manifestHandler.IsValid;

    public void AddWaiter(IAssetWaiter waiter) => waiterBridge.AddWaiter(waiter);

    /// <summary>Never fails: what goes wrong is told as an error.</summary>
    public async Task LoadManifestHashAsync()
    {
        Exception? failure = null;
        try
        {
            await manifestHandler.LoadManifestAsync();
            await cachedManifestHandler.LoadManifestAsync(manifestHandler.DefaultHash);
            if (IsValid) return;
        }
        catch (Exception thrown)
        {
            failure = thrown;
        }
        errorSubject.Raise(new(ErrorType.MissingManifest, 0, "AssetBundleManifest", failure));
    }

    public void ChangeBaseUrl(string baseUrl)
    {
        manifestHandler.ChangeBaseUrl(baseUrl);
        downloadHandler.ChangeBaseUrl(baseUrl);
        cachedManifestHandler.ChangeBaseUrl(baseUrl);
    }

    public void ChangeRoutesStatus(string routesName, bool useFixed) => manifestHandler.ChangeRoutesStatus(routesName, useFixed);

    public void SetDownloadParameter(int parallel, int timeout) => downloadHandler.ChangeParameter(parallel, timeout);

    public void SetHurried(bool hurried) => downloadHandler.IsHurried = assetLoadHandler.IsHurried = hurried;

    public uint GetCachedCrc(string assetBundleName) => cachedManifestHandler.GetCachedCRC(assetBundleName);

    public IEnumerable<string> GetAssetBundleNames(string key) => manifestHandler.GetAssetBundleNames(key);

    public long GetAssetBundleSize(string assetBundleName) => IsValid ? manifestHandler.GetAssetBundleSize(assetBundleName) : 0;

    public bool ExistAssetBundle(string assetBundleName) => GetAssetBundleSize(assetBundleName) > 0;

    public string[] GetAllDependencies(string assetBundleName) => manifestHandler.GetAllDependencies(assetBundleName);

    public IReadOnlyList<string> GetAllAssetNames(string assetBundleName) => assetLoadHandler.GetAllAssetNames(assetBundleName);

    public string? GetCachePath(string assetBundleName, Hash128 hash) => cache.GetCachePath(assetBundleName, hash);

    public Hash128 GetCacheHash(string assetBundleName) => cache.GetCacheHash(assetBundleName);

    /// <summary>The hash of a cached copy that is used whatever the server offers; empty without one.</summary>
    public Hash128 GetHash(string assetBundleName)
    {
        if (!IsValid) return GetCacheHash(assetBundleName);
        return IsPrioritized(assetBundleName) ? manifestHandler.CachePrioritize!.Manifest!.Hash(assetBundleName) : default;
    }

    /// <summary>Whether the bundle needs no download.</summary>
    public bool IsCache(string assetBundleName, bool cachePrioritize) =>
        !IsValid
        || cachePrioritize && IsPrioritized(assetBundleName)
        || cache.IsCache(assetBundleName, manifestHandler.GetAssetBundleHash(assetBundleName));

    public IEnumerable<string> GetNotCachedAllAssetBundles(bool cachePrioritize) =>
        manifestHandler.GetAllAssetbundleNames().Where(name => !IsCache(name, cachePrioritize));

    /// <summary>Bundles that begin with a key, once for each; variants are never among them.</summary>
    public IEnumerable<string> GetNotCachedAssetBundles(IReadOnlyCollection<string> keys, IReadOnlyCollection<string> excludes) =>
        from name in manifestHandler.GetAllAssetbundleNames()
        where !name.Contains('.') && !excludes.Any(key => name.StartsWith(key, StringComparison.Ordinal))
        from key in keys
        where name.StartsWith(key, StringComparison.Ordinal) && !IsCache(name, true)
        select name;

    /// <summary>How many bundles and assets are asked for.</summary>
    public (int Bundles, int Assets) GetRequestCount()
    {
        var bundles = waiterBridge.Requests.SelectMany(request => request.AssetBundleNames);
        var assets = waiterBridge.Requests.Where(request => request.AssetName != "")
            .Select(request => (request.AssetBundleNames[0], request.AssetName));
        return (bundles.Distinct().Count(), assets.Distinct().Count());
    }

    public void ResetProgressCount()
    {
        downloadHandler.ResetProgressCount();
        assetLoadHandler.ResetProgressCount();
    }

    /// <summary>
    /// Drops what was asked for and lets bundles go; by force also the common ones, with all that was loaded, and the manifests.
    /// </summary>
    public void Clear(bool force)
    {
        waiterBridge.Clear();
        downloadHandler.Clear();
        assetLoadHandler.Clear(force);
        if (!force) return;

        manifestHandler.Clear();
        cachedManifestHandler.Clear();
        foreach (var bundle in Bundle.Loaded) bundle.Unload(true);
    }

    public Task<bool> CacheClear()
    {
        waiterBridge.Clear();
        downloadHandler.Clear();
        assetLoadHandler.Clear(true);
        cachedManifestHandler.Clear(); // its file is deleted too
        return cache.CacheClear();
    }

    public void ForceUnloadAssetBundle(string assetBundleName) => assetLoadHandler.Unload(assetBundleName, true);

    public void Dispose()
    {
        ended.Cancel();
        Clear(true);
        downloadHandler.Dispose();
        assetLoadHandler.Dispose();
        errorSubject.Clear();
    }

    internal void AddRequest(IAssetRequest request)
    {
        if (assetLoadHandler.AllExist(request.AssetBundleNames))
        {
            Serve(request);
            return;
        }
        foreach (var name in request.AssetBundleNames.Reverse()) Download(name);
    }

    internal void CleanRequest(string assetBundleName) => assetLoadHandler.Unload(assetBundleName, false);

    internal void CleanAssetBundle() => assetLoadHandler.Clear(false);

    bool IsPrioritized(string name) =>
        manifestHandler.CachePrioritize?.Manifest is { } manifest && cache.IsCache(name, manifest.Hash(name));

    void Download(string name)
    {
        if (assetLoadHandler.ContainsKey(name)) return;

        var (hash, crc) = IsPrioritized(name) && manifestHandler.CachePrioritize is { } kept
            ? (kept.Manifest!.Hash(name), kept.CrcManifest.GetCrc(name))
            : (manifestHandler.GetAssetBundleHash(name), manifestHandler.GetAssetBundleCrc(name));
        var requestPath = manifestHandler.GetAssetBundleFilePath(name);
        downloadHandler.AddRequest(new AssetBundleCacheDownloader(requestPath, name, cache, hash, crc, param.password));
    }

    /// <summary>All its bundles are there.</summary>
    void Serve(IAssetRequest request)
    {
        if (request.AssetName != "") assetLoadHandler.AddRequest(request);
        else AnswerAsync().Forget();

        // Who asked subscribes only after this call.
        async Task AnswerAsync()
        {
            await Wait.Frames(1);
            waiterBridge.OnLoaded(request.AssetBundleNames[0], "", null);
        }
    }

    void OnCompleteDownload((string Name, Bundle Bundle) download)
    {
        assetLoadHandler.AddAssetBundle(download.Name, download.Bundle);
        foreach (var request in waiterBridge.FindRequests(download.Name))
            if (assetLoadHandler.AllExist(request.AssetBundleNames)) Serve(request);
    }

    void OnDownloadError((string Name, long Status, string Message) failure)
    {
        if (failure.Status is >= 400 and < 500)
            GiveUp(failure.Name, new(ErrorType.ClientError, failure.Status, failure.Name, new IOException(failure.Message)));
        else RetryDownloadAsync(failure.Name, failure.Message).Forget(ended.Token);
    }

    async Task RetryDownloadAsync(string name, string message)
    {
        await Wait.Seconds(RetryPause, ended.Token);
        var requests = waiterBridge.FindRequests(name);
        if (requests.Length == 0) return;

        if (requests.All(request => request.RetryCount >= Retries))
        {
            GiveUp(name, new(ErrorType.DownloadError, -1, name, new IOException($"download error. {message}")));
            return;
        }
        foreach (var request in requests) request.Increment();
        Download(name);
    }

    /// <summary>The error comes first: who waits for the last answer of a run must have heard of it.</summary>
    void GiveUp(string name, LoadException failure)
    {
        errorSubject.Raise(failure);
        waiterBridge.OnError(name);
    }

    void OnLoadedObject((IAssetRequest Request, Thing Asset) loaded) =>
        waiterBridge.OnLoaded(loaded.Request.AssetBundleNames[0], loaded.Request.AssetName, loaded.Asset);

    void OnAssetLoadError((IAssetRequest Request, string Message) failure)
    {
        var (bundle, asset) = (failure.Request.AssetBundleNames[0], failure.Request.AssetName);
        errorSubject.Raise(new(ErrorType.NotFoundAsset, bundle, asset, new IOException(failure.Message)));
        waiterBridge.OnLoaded(bundle, asset, null);
    }
}
