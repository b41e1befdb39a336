namespace Corvel.Asset;

/// <summary>
/// Holds the loaded bundles and loads assets out of them. Templates come a few at a time, since whoever gets one builds objects
/// from it at once; pictures, sounds and the like just arrive.
/// </summary>
public sealed class AssetLoadHandler(string[] commonAssetBundles) : IDisposable
{
    const int OneFrameLimitCount = 2;
    const int LoadedWaitFrame = 2;
    const int ParallelLimit = 4;

    readonly Dictionary<string, Bundle> assetBundles = [];
    readonly Queue<IAssetRequest> waitingQueue = new();
    readonly List<(IAssetRequest Request, Task<Thing?> Load)> loadRequests = [];
    readonly Subject<(IAssetRequest Request, Thing Asset)> loadedSubject = new();
    readonly Subject<(IAssetRequest Request, string Message)> erroredSubject = new();
    readonly Property<float> loadedCount = new(0);

    IDisposable? update;
    int waitFrame;

    public Observable<(IAssetRequest Request, Thing Asset)> LoadObservable => loadedSubject;
    public Observable<(IAssetRequest Request, string Message)> ErrorObservable => erroredSubject;
    public ReadOnlyReactiveProperty<float> LoadedCount => loadedCount;

    /// <summary>Templates come all at once.</summary>
    public bool IsHurried { get; set; }

    public void AddAssetBundle(string path, Bundle assetBundle) => assetBundles[path] = assetBundle;

    public bool ContainsKey(string path) => GetAssetBundle(path) is not null;

    public bool AllExist(IEnumerable<string> assetBundleNames) => assetBundleNames.All(ContainsKey);

    public Bundle? GetAssetBundle(string assetBundleName) => assetBundles.GetValueOrDefault(assetBundleName).Live();

    public IReadOnlyList<string> GetAllAssetNames(string assetBundleName) => GetAssetBundle(assetBundleName)?.Names ?? [];

    /// <summary>All bundles of the request must be loaded.</summary>
    public void AddRequest(IAssetRequest request)
    {
        if (IsTemplate(request)) waitingQueue.Enqueue(request);
        else Begin(request);
        BeginWaiting();
        waitFrame = 0;
        update ??= Observable.EveryUpdate().Subscribe(_ => Update());
    }

    /// <summary>
    /// Lets a bundle go unless a load still needs it. What was loaded from it lives on, except by force, which alone reaches the common
    /// ones.
    /// </summary>
    public void Unload(string assetBundleName, bool force)
    {
        if (!assetBundles.TryGetValue(assetBundleName, out var bundle) || !force && IsCommon(assetBundleName)) return;

        var pending = waitingQueue.Concat(loadRequests.Select(load => load.Request));
        if (pending.Any(request => request.AssetBundleNames.Contains(assetBundleName))) return;

        assetBundles.Remove(assetBundleName);
        bundle.Unload(force);
    }

    public void Clear(bool force)
    {
        StopUpdate();
        waitingQueue.Clear();
        loadRequests.Clear();
        foreach (var (name, bundle) in assetBundles.Where(entry => force || !IsCommon(entry.Key)).ToArray())
        {
            assetBundles.Remove(name);
            bundle.Unload(force);
        }
    }

    public void ResetProgressCount() => loadedCount.Value = 0;

    public void Dispose()
    {
        Clear(true);
        loadedSubject.Dispose();
        erroredSubject.Dispose();
    }

    bool IsCommon(string name) => commonAssetBundles.Any(common => name.StartsWith(common, StringComparison.Ordinal));

    void StopUpdate()
    {
        update?.Dispose();
        update = null;
    }

    void Update()
    {
        if (waitingQueue.Count + loadRequests.Count == 0)
        {
            StopUpdate();
            return;
        }

        Finish(loadRequests.FindAll(load => load.Load.IsCompleted && (IsHurried || !IsTemplate(load.Request))));
        if (waitFrame-- > 0) return;

        var templates = loadRequests.Where(load => load.Load.IsCompleted && IsTemplate(load.Request)).Take(OneFrameLimitCount).ToList();
        Finish(templates);
        // Only a full portion needs a rest after it. A single item that the player waits for gets none.
        if (templates.Count == OneFrameLimitCount) waitFrame = LoadedWaitFrame;
        else BeginWaiting();
    }

    void BeginWaiting()
    {
        while (HasRoom() && waitingQueue.TryDequeue(out var request)) Begin(request);

        bool HasRoom() => IsHurried || loadRequests.Count(load => IsTemplate(load.Request)) < ParallelLimit;
    }

    /// <summary>Two waiters may ask for the same asset; one load answers both.</summary>
    void Begin(IAssetRequest request)
    {
        if (loadRequests.Exists(load => IsSame(load.Request, request))) return;

        var bundle = GetAssetBundle(request.AssetBundleNames[0]);
        var path = bundle?.Names.FirstOrDefault(name => name[(name.LastIndexOf('/') + 1)..] == request.AssetName);
        var load = path is null
            ? Task.FromException<Thing?>(new FileNotFoundException("no asset in AssetBundle."))
            : bundle!.LoadAsync(request.AssetType, path);
        loadRequests.Add((request, load));
    }

    void Finish(List<(IAssetRequest Request, Task<Thing?> Load)> loads)
    {
        foreach (var load in loads)
        {
            // A listener may have cleared everything.
            if (loadRequests.Remove(load)) Finish(load.Request, load.Load);
        }
    }

    void Finish(IAssetRequest request, Task<Thing?> load)
    {
        if (load.IsFaulted) erroredSubject.OnNext((request, load.Exception.InnerException!.Message));
        else if (load.Result is not { } asset) erroredSubject.OnNext((request, "no asset of the type in AssetBundle."));
        else
        {
            loadedCount.Value++;
            loadedSubject.OnNext((request, asset));
        }
    }

    static bool IsTemplate(IAssetRequest request) => request.AssetType == typeof(Node);

    static bool IsSame(IAssetRequest one, IAssetRequest other) =>
        one.AssetName == other.AssetName && one.AssetType == other.AssetType && one.AssetBundleNames[0] == other.AssetBundleNames[0];
}
