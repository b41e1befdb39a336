namespace Varnel.Ostrel;

/// <summary>Takes the addresses that open the game and passes on their paths. The name before "://" may be any.</summary>
public sealed class DeepLinkReceiver
{
    readonly Signal<string> paths = new();

    public Observable<string> DeepLinkObservable => paths;

    public void OnDeepLinkActivated(string url)
    {
        if (PathOf(url) is { } path) paths.Raise(path);
    }

    public static string? PathOf(string url) => url.Split("://", StringSplitOptions.RemoveEmptyEntries) is [_, var path] ? path : null;
}
