namespace Corvel.Asset;

/// <summary>Loads assets of one type from the bundles below one folder. Equal requests share one answer; a failure gives null.</summary>
public class AssetWaiter<T>(string key) : IAssetWaiter where T : Thing
{
    readonly List<Request<T>> requests = [];
    WaiterBridge? bridge;

    public string Key { get; } = key.ToLowerInvariant();

    public IEnumerable<IAssetRequest> Requests => requests;

    public void SetBridge(WaiterBridge to) => bridge = to;

    /// <summary>For bundles that hold one asset of their own name.</summary>
    public virtual Observable<T?> LoadAsync(string assetName, string variant) => LoadAsync(assetName, assetName, variant);

    /// <summary>Answers once, in a later frame. An empty asset name loads the bundle alone, and then gives null.</summary>
    public virtual Observable<T?> LoadAsync(string assetBundleName, string assetName, string variant)
    {
        var path = AssetPath.Join(Key, assetBundleName.ToLowerInvariant()).Replace('\\', '/');
        if (path == "" || path.EndsWith('/')) return Observable.Return<T?>(null);

        var other = $"{path}.{(variant == "" ? "normal" : variant)}";
        if (bridge!.ExistAssetBundle(other)) path = other;

        var asset = assetName.ToLowerInvariant();
        if (requests.Find(request => request.Equals(path, asset)) is { } known) return known.Subject;

        var request = new Request<T>(path, bridge.GetAllDependencies(path), asset);
        requests.Add(request);
        bridge.AddRequest(request);
        return request.Subject;
    }

    public void OnLoaded(string assetBundleName, string assetName, Thing? asset)
    {
        // Another waiter's asset of the same name has another type.
        if (asset is null or T) Answer(request => request.Equals(assetBundleName, assetName), (T?)asset);
    }

    public void OnError(string assetBundleName) => Answer(request => request.Containts(assetBundleName), null);

    public void Clear()
    {
        foreach (var request in requests) request.Subject.Dispose(callOnCompleted: false);
        requests.Clear();
    }

    protected virtual void Keep(string assetName, T asset) { }

    /// <summary>A bundle goes only after the answer, so that who gets it may still look into the bundle.</summary>
    void Answer(Predicate<Request<T>> match, T? asset)
    {
        foreach (var request in requests.FindAll(match))
        {
            // An earlier answer may have led to a Clear.
            if (!requests.Remove(request)) continue;

            if (asset is not null) Keep(request.AssetName, asset);
            request.Subject.OnNext(asset);
            request.Subject.OnCompleted();
            bridge!.CleanRequest(request.AssetBundleNames);
        }
    }
}
