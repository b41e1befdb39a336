namespace Corvel.Asset;

/// <summary>Stands between the waiters, which know what is asked for, and the handler, which fetches it.</summary>
public sealed class WaiterBridge(AssetBundleHandler handler)
{
    readonly List<IAssetWaiter> waiters = [];

    public void AddWaiter(IAssetWaiter waiter)
    {
        waiters.Add(waiter);
        waiter.SetBridge(this);
    }

    public string[] GetAllDependencies(string assetBundleName) => handler.GetAllDependencies(assetBundleName);

    public bool ExistAssetBundle(string assetBundleName) => handler.ExistAssetBundle(assetBundleName);

    public void AddRequest(IAssetRequest request) => handler.AddRequest(request);

    /// <summary>All requests that need the bundle.</summary>
    public IAssetRequest[] FindRequests(string assetBundleName) =>
        [.. Requests.Where(request => request.AssetBundleNames.Contains(assetBundleName))];

    public IEnumerable<IAssetRequest> Requests => waiters.SelectMany(waiter => waiter.Requests);

    /// <summary>Lets go of the bundles that no request needs any more.</summary>
    public void CleanRequest(IEnumerable<string> assetBundleNames)
    {
        foreach (var name in assetBundleNames)
            if (!Requests.Any(request => request.AssetBundleNames.Contains(name))) handler.CleanRequest(name);
    }

    public void OnLoaded(string assetBundleName, string assetName, Thing? asset)
    {
        foreach (var waiter in waiters) waiter.OnLoaded(assetBundleName, assetName, asset);
        CheckUnload();
    }

    public void OnError(string assetBundleName)
    {
        foreach (var waiter in waiters) waiter.OnError(assetBundleName);
        CheckUnload();
    }

    public void Clear()
    {
        foreach (var waiter in waiters) waiter.Clear();
    }

    void CheckUnload()
    {
        if (!Requests.Any()) handler.CleanAssetBundle();
    }
}
