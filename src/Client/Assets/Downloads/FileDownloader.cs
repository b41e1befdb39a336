namespace Corvel.Net;

using Corvel.Asset;

/// <summary>Fetches a text, as a job of a <see cref="ParallelWebRequest{T}"/>.</summary>
public sealed class FileDownloader(string path) : IDownloader<string>
{
    WebRequest? request;

    public string FilePath => path;
    public bool IsDone => request is { Done: true };
    public bool IsError => request is { Failure: not Failure.None };
    public long ResponseCode => request?.Status ?? 0;
    public string Error => request?.Error ?? "";
    public float Progress => IsDone ? 1 : 0;

    public void Send(string baseUrl, int timeout) => request = new WebRequest(AssetPath.Join(baseUrl, path)) { Timeout = timeout }.Send();

    public string GetContent() => request?.Text ?? "";

    public IDownloader<string> Clone() => new FileDownloader(path);

    public void Dispose() => request?.Dispose();
}
