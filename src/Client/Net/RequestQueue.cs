namespace Varnel.Ostrel.Net;

using System.Reflection;

/// <summary>The calls that wait, in their order, behind the one that runs. Refuses the second of two taps.</summary>
sealed class RequestQueue
{
    /// <summary>Seconds.</summary>
    const double RequestInterval = 0.2;

    readonly List<Request> requests = [];
    MethodInfo? lastSite;
    double lastResponseTime;

    /// <summary>Gives null if the call site is still busy, or was a moment ago.</summary>
    public Request? Join(MethodInfo site, bool refuseRepeated)
    {
        if (refuseRepeated && IsRepeated(site))
        {
            Log.Note($"A repeated call was dropped: {site.DeclaringType?.FullName} {site.Name}");
            return null;
        }

        var request = new Request(site);
        requests.Add(request);
        return request;
    }

    /// <summary>Waits for the turn; false if the call was cancelled before.</summary>
    public async ValueTask<bool> EnterAsync(Request request)
    {
        if (requests[0] != request) await Wait.Until(() => request.Cancelled || requests[0] == request);
        if (request.Cancelled) requests.Remove(request);
        else lastSite = request.Site;
        return !request.Cancelled;
    }

    public void Leave(Request request)
    {
        if (requests.Remove(request)) lastResponseTime = Time.Real;
    }

    /// <summary>After a failure those behind are cancelled.</summary>
    public void Fail(Request request)
    {
        if (!requests.Contains(request)) return;

        Leave(request);
        Cancel();
    }

    /// <summary>Cancels all, and refuses none of them anew. The one that runs holds up the next until it has ended.</summary>
    public void Reset()
    {
        Cancel();
        lastSite = null;
    }

    /// <summary>Each request leaves the queue when it notices that it was cancelled.</summary>
    void Cancel() => requests.ForEach(static request => request.Cancelled = true);

    bool IsRepeated(MethodInfo site) =>
        site == lastSite && Time.Real - lastResponseTime < RequestInterval
        || requests.Exists(request => request.Site == site && !request.Cancelled);
}
