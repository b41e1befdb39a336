namespace Corvel.Net;

/// <summary>One job of a download queue. Two jobs with the same path are the same job.</summary>
public interface IDownloader<T> : IDisposable
{
    string FilePath { get; }
    bool IsDone { get; }
    bool IsError { get; }

    /// <summary>0 when no server answered.</summary>
    long ResponseCode { get; }

    string Error { get; }

    /// <summary>From 0 to 1.</summary>
    float Progress => IsDone ? 1 : 0;

    void Send(string baseUrl, int timeout);
    T GetContent();

    /// <summary>The same job, not yet sent.</summary>
    IDownloader<T> Clone();
}
