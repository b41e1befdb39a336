namespace Corvel.Net;

using System.Security;
using Corvel.Asset;

/// <summary>
/// Takes a bundle from the disk or, if it isn't there, from the server. Only a whole bundle that matches its checksum ever comes to its
/// place on the disk.
/// </summary>
public sealed class AssetBundleCacheDownloader(
    string requestPath, string filePath, AssetBundleCacheHandler cache, Hash128 hash, uint crc, SecureString? password)
    : IDownloader<Bundle>
{
    WebRequest? request;

    /// <summary>The job's own until it is taken.</summary>
    Bundle? bundle;
    bool disposed;

    public string FilePath => filePath;
    public bool IsDone { get; private set; }
    public bool IsError { get; private set; }
    public long ResponseCode { get; private set; }
    public string Error { get; private set; } = "";

    /// <summary>The download counts as the first half, loading the file as the second.</summary>
    public float Progress => IsDone ? 1 : (request?.Progress ?? 0) / 2;

    public void Send(string baseUrl, int timeout) => RunAsync(baseUrl, timeout).Forget();

    public Bundle GetContent()
    {
        var taken = bundle!;
        bundle = null;
        return taken;
    }

    public void Dispose()
    {
        disposed = true;
        request?.Dispose();
        UnloadUntaken();
    }

    public IDownloader<Bundle> Clone() => new AssetBundleCacheDownloader(requestPath, filePath, cache, hash, crc, password);

    async Task RunAsync(string baseUrl, int timeout)
    {
        try
        {
            if (hash == default) Fail(404, "doesn't exist in the AssetBundleManifest");
            else if (cache.GetCachePath(filePath, hash) is not { } place) Fail(404, "the name leads out of the cache");
            else if (File.Exists(place)) await LoadAsync(place, 0);
            else await DownloadAsync(AssetPath.Join(baseUrl, requestPath, filePath), place, timeout);
        }
        catch (Exception failure)
        {
            // Whatever it was, a job that never ended would hold up all others.
            Fail(-1, failure.Message);
        }
        IsDone = true;
    }

    async Task DownloadAsync(string address, string place, int timeout)
    {
        var arrival = cache.NewArrival();
        try
        {
            request = new WebRequest(address) { SaveTo = arrival, Timeout = timeout };
            await request.SendAsync();
            if (request.Failure != Failure.None) Fail(request.Failure == Failure.Data ? -1 : request.Status, request.Error);
            else if (await LoadAsync(arrival, request.Status)) cache.Keep(arrival, place);
        }
        finally
        {
            File.Delete(arrival);
        }
    }

    async Task<bool> LoadAsync(string file, long status)
    {
        using (var content = ManifestHelper.Open(File.OpenRead(file), password, filePath)) bundle = await Bundle.LoadAsync(content, crc);
        if (bundle is null)
        {
            File.Delete(file);
            Fail(status, "CRC mismatch");
            return false;
        }
        if (disposed) UnloadUntaken();
        return true;
    }

    /// <summary>
    /// Nobody else knows the bundle, so nobody else would close it. Its assets stay: another bundle may have found it by name meanwhile.
    /// </summary>
    void UnloadUntaken()
    {
        bundle?.Unload(destroyAssets: false);
        bundle = null;
    }

    void Fail(long status, string error)
    {
        IsError = true;
        ResponseCode = status;
        Error = error;
    }
}
