namespace Varnel.Ostrel;

using Corvel.Net;

/// <summary>
/// Pictures by address. One that is on the disk shows at once, and again if the server has a newer one.
/// The last part of the address is the cache key.
/// </summary>
public sealed class RawImageLoader : IDisposable
{
    const int CacheLimit = 150, CleanCacheCount = 50;
    const int Parallel = 4, Timeout = 20;

    /// <summary>What lies on the disk has a queue of its own, or it would wait for a slow line.</summary>
    readonly ParallelWebRequest<RawImageResult> reader = new("", Parallel, Timeout), downloader = new("", Parallel, Timeout);

    readonly Dictionary<string, Request> requests = [];
    readonly OrderedDictionary<string, Texture> textureCache = [];
    readonly RawImageCache files;
    readonly int cacheCount;
    string[] nginxDomains;

    public RawImageLoader(string applicationTemporaryPath, int cacheCount, string[] nginxDomains)
    {
        files = new(Path.Combine(applicationTemporaryPath, "raw"));
        this.cacheCount = cacheCount;
        this.nginxDomains = nginxDomains;
        foreach (var queue in new[] { reader, downloader })
        {
            queue.DownloadedObservable.Subscribe(OnCompleteDownload);
            queue.ErroredObservable.Subscribe(OnDownloadError);
        }
    }

    /// <summary>Carries the picture, perhaps a newer one after it, or null if there is none.</summary>
    public Observable<Texture?> LoadAsync(string url)
    {
        if (string.IsNullOrEmpty(url)) return Observable.Return<Texture?>(null);

        // Stored tables name pictures by their paths on our own server.
        if (url.StartsWith('/') && nginxDomains is [var home, ..]) url = home + url;
        var key = Key(url);
        if (textureCache.GetValueOrDefault(key).Live() is { } known) return Observable.Return<Texture?>(known);

        // The picture may have left the memory cache while its file is revalidated, and "not modified" brings no other.
        if (requests.TryGetValue(key, out var pending))
            return pending.Shown is { } shown ? pending.Subject.Prepend(shown) : pending.Subject;

        var request = requests[key] = new(url, new());
        if (files.Find(key) is var (path, tag)) reader.AddRequest(RawImageDownloader.CreateForLocal(path, url, tag), insertTop: true);
        else downloader.AddRequest(Remote(url, ""));
        return request.Subject;
    }

    /// <summary>Ends when each picture has arrived or failed.</summary>
    public Task PreloadAsync(IEnumerable<string> urls, CancellationToken token) =>
        Task.WhenAll(urls.Where(url => url != "").Distinct().Select(url => LoadAsync(url).FirstOrDefaultAsync(cancellationToken: token)));

    public void ChangeNginxDomains(string[] domains) => nginxDomains = domains;

    /// <summary>Forgets a picture that has changed under its name.</summary>
    public void RemoveCache(string key) => textureCache.Remove(key);

    public void Compress()
    {
        while (textureCache.Count > cacheCount) textureCache.RemoveAt(0);
    }

    /// <summary>Deletes what hasn't been looked at for a month, or everything.</summary>
    public void ClearCache(bool force)
    {
        textureCache.Clear();
        files.Clear(force);
    }

    /// <summary>Drops what was asked for; nobody hears of it.</summary>
    public void Clear()
    {
        reader.Clear();
        downloader.Clear();
        foreach (var request in requests.Values) request.Subject.Dispose(callOnCompleted: false);
        requests.Clear();
    }

    /// <summary>Reads anew which pictures lie on the disk.</summary>
    public void ReloadCache() => files.Reload();

    public void Dispose()
    {
        Clear();
        reader.Dispose();
        downloader.Dispose();
    }

    /// <summary>The address's last part, without extension.</summary>
    static string Key(string url)
    {
        var path = url.AsSpan();
        if (path.IndexOfAny('?', '#') is >= 0 and var end) path = path[..end];
        return Path.GetFileNameWithoutExtension(path[(path.LastIndexOf('/') + 1)..]).ToString();
    }

    RawImageDownloader Remote(string url, string etag) =>
        nginxDomains.Any(domain => url.StartsWith(domain, StringComparison.OrdinalIgnoreCase))
            ? RawImageDownloader.CreateForNginx(url, etag)
            : RawImageDownloader.CreateForS3(url, etag);

    void OnCompleteDownload((string Path, RawImageResult Result) download)
    {
        var result = download.Result;
        var key = Key(result.Local ? result.OriginUrl : download.Path);
        if (!requests.TryGetValue(key, out var request)) return;

        textureCache[key] = result.Texture;
        if (textureCache.Count >= CacheLimit)
            for (var i = 0; i < CleanCacheCount; i++) textureCache.RemoveAt(0);
        request.Shown = result.Texture;
        request.Subject.OnNext(result.Texture);

        if (result.Local)
        {
            downloader.AddRequest(Remote(result.OriginUrl, result.ETag));
            return;
        }
        Finish(key, request);
        files.SaveAsync(key, result.ETag, result.Bytes).Forget();
    }

    void OnDownloadError((string Path, long Status, string Message) failure)
    {
        var key = Key(failure.Path);
        if (!requests.TryGetValue(key, out var request)) return;

        if (RawImageDownloader.IsLocal(failure.Path))
        {
            files.Remove(key);
            downloader.AddRequest(Remote(request.Url, ""));
            return;
        }
        // What was shown from the disk stays, whether the server has nothing newer or can't be reached.
        if (request.Shown is null) request.Subject.OnNext(null);
        Finish(key, request);
    }

    void Finish(string key, Request request)
    {
        requests.Remove(key);
        request.Subject.OnCompleted();
    }

    sealed record Request(string Url, Subject<Texture?> Subject)
    {
        public Texture? Shown { get; set; }
    }
}
