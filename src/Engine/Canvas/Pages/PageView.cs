namespace Engine;

using System.Text.Json;

/// <summary>Shows the simple pages of our own server in its box. See <see cref="PagePart"/> for their format.</summary>
public sealed class PageView : Component
{
    /// <summary>Takes the place of a page that can't be loaded.</summary>
    [FromTemplate] Node? pageError;

    readonly List<Visit> visited = [];
    readonly Dictionary<string, string> texts = [];
    readonly Dictionary<string, string> values = [];
    PageBody? body;
    WebRequest? request;

    /// <summary>Into <see cref="visited"/>: the wanted page, and the one whose links can be tapped until it has come.</summary>
    int at = -1, shown = -1;

    public Signal<Unit> Started { get; } = new();
    public Signal<Unit> Finished { get; } = new();

    /// <summary>Reports why a page failed to load.</summary>
    public Signal<string> Failed { get; } = new();
    public Signal<PageMessage> Message { get; } = new();

    /// <summary>A link to "close:" was tapped.</summary>
    public Signal<Unit> CloseAsked { get; } = new();

    /// <summary>
    /// The heading above the view, which a page that begins with the same one doesn't repeat. Without a title the first page gives its own.
    /// </summary>
    [FromTemplate] public string Title { get; set; } = "";

    public bool CanBack => at > 0;
    public bool CanForward => at < visited.Count - 1;
    public ScrollView Scroll => Body.Scroll;

    PageBody Body => body ??= new(Box, Follow);

    /// <summary>Takes the place of a page that is still on its way.</summary>
    public void Load(string address)
    {
        if (request != null) at = shown;
        visited.RemoveRange(at + 1, visited.Count - at - 1);
        visited.Add(new(address));
        texts.Remove(address);
        Go(1);
    }

    public void Back()
    {
        if (CanBack) Go(-1);
    }

    public void Forward()
    {
        if (CanForward) Go(1);
    }

    public void Reload()
    {
        if (at < 0) return;

        texts.Remove(visited[at].Address);
        Go(0);
    }

    /// <summary>Cancels a page that is still loading.</summary>
    public void Stop()
    {
        request?.Dispose();
        request = null;
    }

    /// <summary>Forgets pages and pictures, so that they are fetched again.</summary>
    public void ClearCache()
    {
        texts.Clear();
        body?.ForgetPictures();
    }

    /// <summary>
    /// Fills the members of a JSON object into the places of the same names. Pages have this one function, whatever it is called.
    /// </summary>
    public Task CallAsync(string function, string json)
    {
        using var members = JsonDocument.Parse(json);
        foreach (var member in members.RootElement.EnumerateObject()) values[member.Name] = member.Value.ToString();
        if (at >= 0 && texts.TryGetValue(visited[at].Address, out var text)) Show(text);
        return Task.CompletedTask;
    }

    protected override void OnDestroy()
    {
        Stop();
        body?.ForgetPictures();
    }

    void Go(int way)
    {
        if (at >= 0 && request == null) visited[at].Place = Scroll.Normalized;
        Stop();
        at += way;
        FetchAsync(visited[at]).Forget(Gone);
    }

    async Task FetchAsync(Visit visit)
    {
        var address = visit.Address;
        pageError?.Active = false;
        Started.Raise(Unit.Default);
        if (!texts.TryGetValue(address, out var text))
        {
            using var mine = request = new WebRequest(address) { Timeout = 20 };
            await mine.SendAsync(Gone);
            if (request != mine) return;

            request = null;
            if (Fault(mine) is { } fault)
            {
                Body.Clear();
                pageError?.Active = true;
                Failed.Raise(fault);
                return;
            }
            texts[address] = text = mine.Text;
        }
        shown = at;
        Show(text);
        Scroll.Normalized = visit.Place;
        Finished.Raise(Unit.Default);
    }

    /// <summary>Why the answer is no page; null if it is one.</summary>
    static string? Fault(WebRequest answer)
    {
        if (answer.Failure != Failure.None) return answer.Error;

        var type = answer.Answered("Content-Type") ?? "nothing";
        return type.StartsWith("text/plain", StringComparison.OrdinalIgnoreCase) ? null : $"{answer.Url} is no page but {type}.";
    }

    void Show(string text)
    {
        var parts = PagePart.Read(text);
        if (parts is [{ Kind: PageKind.Heading } first, ..] && (Title == "" || Title == first.Text))
        {
            Title = first.Text;
            parts.RemoveAt(0);
        }
        Body.Show(parts.ConvertAll(part => part.Fill(values)), visited[at].Address);
    }

    void Follow(string address)
    {
        if (Uri.TryCreate(address, UriKind.Absolute, out var absolute) && absolute.Scheme is not ("http" or "https" or "file"))
        {
            if (absolute.Scheme == "close") CloseAsked.Raise(Unit.Default);
            else Message.Raise(PageMessage.Read(address));
            return;
        }

        var here = new Uri(visited[shown].Address);
        if (!Uri.TryCreate(here, address, out var page)) return;

        if (page.Authority == here.Authority) Load(page.AbsoluteUri);
        else Device.OpenUrl(page.AbsoluteUri);
    }

    sealed class Visit(string address)
    {
        public string Address => address;

        /// <summary>Where the reader left off; at first the top.</summary>
        public Vector2 Place { get; set; } = new(0, 1);
    }
}
