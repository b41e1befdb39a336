/*
 * Wraps a single web request for a picture, from a server or from a file on the disk. A factory
 * fixes the address and the form of the tag, Send starts the request, and GetContent may be called
 * only once a texture is there.
 */
namespace Varnel.Ostrel;

using Corvel.Net;

/// <summary>Fetches one picture. With a tag the server answers 304 if the picture is still the same.</summary>
public sealed class RawImageDownloader(string filePath, string originUrl, string etag, bool nginx) : IDownloader<RawImageResult>
{
    const string LocalStart = "file://";

    WebRequest? request;

    public static RawImageDownloader CreateForNginx(string url, string etag) => new(url, "", etag, nginx: true);

    public static RawImageDownloader CreateForS3(string url, string etag) => new(url, "", etag, nginx: false);

    /// <summary>
    /// The originUrl marks the result as local and keeps Send from putting the tag into a header.
    /// </summary>
    public static RawImageDownloader CreateForLocal(string requestPath, string originUrl, string etag) =>
        new(LocalStart + requestPath, originUrl, etag, nginx: false);

    public static bool IsLocal(string filePath) => filePath.StartsWith(LocalStart, StringComparison.Ordinal);

    public string FilePath => filePath;
    public bool IsDone => request is { Done: true };
    /// <summary>
    /// Also true before Send, and for a 304, which brings no texture.
    /// </summary>
    public bool IsError => request?.Texture is null;
    public long ResponseCode => request?.Status ?? 0;
    public string Error => request?.Error ?? "";

    public void Send(string baseUrl, int timeout)
    {
        request = new WebRequest(filePath) { Timeout = timeout };
        // Storage services want the bare tag.
        if (etag != "" && originUrl == "") request.Headers["If-None-Match"] = nginx ? $"\"{etag}\"" : etag;
        request.Send();
    }

    /// <summary>
    /// A server's tag loses its quotes, so "abc" in quotes is kept as abc; without the header it is
    /// empty.
    /// </summary>
    public RawImageResult GetContent() =>
        new(request!.Texture!, request.Bytes, originUrl != "" ? etag : request.Answered("ETag")?.Trim('"') ?? "", originUrl);

    public void Dispose() => request?.Dispose();

    /// <summary>
    /// Uses the constructor, since filePath already carries the prefix that CreateForLocal would
    /// add again.
    /// </summary>
    public IDownloader<RawImageResult> Clone() => new RawImageDownloader(filePath, originUrl, etag, nginx);
}
