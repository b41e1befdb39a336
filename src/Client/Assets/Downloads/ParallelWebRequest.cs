namespace Corvel.Net;

/// <summary>
/// Runs some jobs at a time and hands over what they bring in small portions, with a frame of rest after each, so that a burst of answers
/// doesn't stall the game.
/// </summary>
public sealed class ParallelWebRequest<T>(string baseUrl, int parallel, int timeout) : IDisposable
{
    const int OneFrameLimitCount = 3;

    readonly List<IDownloader<T>> waitingList = [], downloaders = [];
    readonly HashSet<string> retryList = [];
    readonly Subject<(string FilePath, T Content)> downloadedObserver = new();
    readonly Subject<(string FilePath, long Status, string Message)> erroredObserver = new();
    readonly Property<float> downloadedCount = new(0);

    IDisposable? update;
    bool rests;

    public Observable<(string FilePath, T Content)> DownloadedObservable => downloadedObserver;

    /// <summary>A job's failure comes once, after its retry.</summary>
    public Observable<(string FilePath, long Status, string Message)> ErroredObservable => erroredObserver;

    public ReadOnlyReactiveProperty<float> DownloadedCount => downloadedCount;

    /// <summary>All that has come is handed over at once, without a rest.</summary>
    public bool IsHurried { get; set; }

    /// <summary>A job that already waits or runs isn't taken twice.</summary>
    /// <param name="insertTop">It goes before all others that wait.</param>
    public void AddRequest(IDownloader<T> downloader, bool insertTop = false)
    {
        if (waitingList.Concat(downloaders).Any(job => job.FilePath == downloader.FilePath)) return;

        waitingList.Insert(insertTop ? 0 : waitingList.Count, downloader);
        update ??= Observable.EveryUpdate().Subscribe(_ => Update());
    }

    /// <summary>For jobs sent from now on.</summary>
    public void ChangeBaseUrl(string url) => baseUrl = url;

    /// <summary>For jobs sent from now on.</summary>
    public void ChangeParameter(int jobs, int seconds)
    {
        parallel = jobs;
        timeout = seconds;
    }

    public void ResetProgressCount() => downloadedCount.Value = 0;

    public void Clear()
    {
        StopUpdate();
        foreach (var job in waitingList.Concat(downloaders)) job.Dispose();
        waitingList.Clear();
        downloaders.Clear();
    }

    public void Dispose()
    {
        Clear();
        downloadedObserver.Dispose();
        erroredObserver.Dispose();
    }

    void StopUpdate()
    {
        update?.Dispose();
        update = null;
        rests = false;
        retryList.Clear();
    }

    void Update()
    {
        if (rests)
        {
            rests = false;
            return;
        }

        if (waitingList.Count + downloaders.Count == 0)
        {
            StopUpdate();
            return;
        }

        var portion = IsHurried ? int.MaxValue : OneFrameLimitCount;
        var finished = downloaders.Where(job => job.IsDone).Take(portion).ToArray();
        rests = finished.Length > 0 && !IsHurried;
        foreach (var job in finished)
        {
            // A listener may have cleared the queue.
            if (downloaders.Remove(job)) Finish(job);
        }

        if (finished.Length < portion) SendWaiting();
    }

    void SendWaiting()
    {
        while (waitingList.Count > 0 && downloaders.Count < parallel)
        {
            var job = waitingList[0];
            waitingList.RemoveAt(0);
            downloaders.Add(job);
            try
            {
                job.Send(baseUrl, timeout);
            }
            catch (Exception failure)
            {
                downloaders.Remove(job);
                job.Dispose();
                Fail(job, failure.Message);
            }
        }
    }

    void Finish(IDownloader<T> job)
    {
        using var _ = job;
        if (!job.IsError) Deliver(job);
        // Only what got no answer may fare better the second time.
        else if (job.ResponseCode == 0 && retryList.Add(job.FilePath)) waitingList.Add(job.Clone());
        else Fail(job, job.Error, job.ResponseCode);
    }

    void Deliver(IDownloader<T> job)
    {
        T content;
        try
        {
            content = job.GetContent();
        }
        catch (Exception failure)
        {
            Fail(job, failure.Message, job.ResponseCode);
            return;
        }

        downloadedCount.Value++;
        downloadedObserver.OnNext((job.FilePath, content));
    }

    void Fail(IDownloader<T> job, string message, long status = 0)
    {
        retryList.Remove(job.FilePath);
        erroredObserver.OnNext((job.FilePath, status, message));
    }
}
