/*
 * Keeps the recent log in memory and toggles the view that lists it. PostLogMessage hands each
 * message to the loop, so the list changes there and not on the sender's thread. The view receives
 * the list itself and therefore sees later rows.
 */
namespace Varnel.Ostrel.Develop;

partial class DebugHandler
{
    const int LogCacheCount = 300;

    readonly List<LogItem> logCache = [];

    /// <summary>Newest first.</summary>
    public IReadOnlyList<LogItem> LogCache => logCache;

    /// <summary>Closes the view if it is open.</summary>
    public void OpenLogView() => OpenLogViewAsync().Forget(Gone);

    public void LogMessageReceived(string body, LogLevel level)
    {
        if (disposed || body == "") return;

        var lines = body.Split('\n', '\r').Select(line => line.Trim(' ', '\u3000')).Where(line => line != "");
        logCache.Insert(0, new($"[{Time.UtcNow.ToLocal():HH:mm:ss.ff}]", level, string.Join('\n', lines)));
        // The oldest row goes once the count reaches 300, so 299 remain after the call.
        if (logCache.Count >= LogCacheCount) logCache.RemoveAt(logCache.Count - 1);
    }

    /// <summary>Messages come from any thread.</summary>
    void PostLogMessage(string body, LogLevel level) => Loop.Post(() => LogMessageReceived(body, level));

    async Task OpenLogViewAsync()
    {
        if (Layers.Find<DebugLogLayer>() is { } open) open.Close(force: true);
        else (await Layers.OpenAsync<DebugLogLayer>()).SetCacheProperty(logCache);
    }
}
