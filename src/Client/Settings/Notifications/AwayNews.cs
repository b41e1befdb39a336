namespace Varnel.Ostrel.Settings;

using Varnel.Ostrel.Proto.Platform;

/// <summary>
/// Has the desktop tell a player who looks elsewhere what has happened. What comes close together is told at once, and nothing of it once
/// the player looks again, since the badges tell it then.
/// </summary>
public sealed class AwayNews : IDisposable
{
    const double Gathers = 3;
    const int MostLines = 4;

    readonly List<(string Title, string Text, string Link)> news = [];
    readonly CancellationTokenSource end = new();
    readonly string title;
    readonly Action<string> follow;
    readonly IDisposable looking;

    /// <param name="title">Above news of several kinds.</param>
    /// <param name="follow">Gets the link of what the player has clicked on; empty if it leads nowhere.</param>
    public AwayNews(string title, Action<string> follow)
    {
        this.title = title;
        this.follow = follow;
        looking = Device.Focused.Subscribe(_ => news.Clear());
    }

    /// <summary>Takes a push message, of which not all have something to tell.</summary>
    public void Add(IReadOnlyDictionary<string, string> data)
    {
        if (!DesktopNotices.IsAway || !data.TryGetValue(PushTerms.Text, out var text)) return;

        news.Add((data.GetValueOrDefault(PushTerms.Title, title), text, data.GetValueOrDefault(PushTerms.Link, "")));
        if (news.Count == 1) TellAsync().Forget(end.Token);
    }

    public void Dispose()
    {
        looking.Dispose();
        end.Cancel();
    }

    async Task TellAsync()
    {
        await Wait.RealSeconds(Gathers, end.Token);
        if (news.Count == 0) return;

        var told = news.Distinct().ToList();
        news.Clear();
        var links = told.Select(one => one.Link).Distinct().ToList();
        var titles = told.Select(one => one.Title).Distinct().ToList();
        // The latest come first where not all have room.
        var lines = told.Count <= MostLines
            ? told.Select(one => one.Text)
            : told.Select(one => one.Text).TakeLast(MostLines - 1).Append($"ほか{told.Count - MostLines + 1}件のお知らせ");
        DesktopNotices.TryShow(
            titles is [var theme] ? theme : title, string.Join('\n', lines),
            () => follow(links is [var link] ? link : ""));
    }
}
