namespace Engine;

using System.Net.NetworkInformation;
using SDL;

public static partial class Device
{
    const string SharedAlbum = "Shared";

    static bool keepAwake;

    /// <summary>The game server's address.</summary>
    public static string Server { get; set; } = "http://127.0.0.1";

    /// <summary>Whether the server can be reached at all. One on this machine needs no network.</summary>
    public static bool Reachable =>
        Uri.TryCreate(Server, UriKind.Absolute, out var server) && server.IsLoopback || NetworkInterface.GetIsNetworkAvailable();

    /// <summary>Suppresses the screen saver.</summary>
    public static bool KeepAwake
    {
        get => keepAwake;
        set
        {
            keepAwake = value;
            if (Window is not Engine.Window) return;

            if (value) SDL3.SDL_DisableScreenSaver();
            else SDL3.SDL_EnableScreenSaver();
        }
    }

    /// <summary>The page that was last given to the browser.</summary>
    public static string OpenedUrl { get; private set; } = "";

    /// <summary>The pages that no program could show.</summary>
    public static Signal<string> PageLost { get; } = new();

    /// <summary>Shows a page in the player's browser. Only absolute http and https addresses pass.</summary>
    public static bool OpenUrl(string url)
    {
        if (!Uri.TryCreate(url, UriKind.Absolute, out var page) || page.Scheme is not ("http" or "https")) return false;

        OpenedUrl = page.AbsoluteUri;
        if (Window is { } window) BrowseAsync(window, OpenedUrl).Forget();
        return true;
    }

    static async Task BrowseAsync(IWindow window, string address)
    {
        if (!await Loop.Background(() => window.Browse(address))) PageLost.Raise(address);
    }

    /// <summary>
    /// Stands in for a share sheet: the picture goes into the gallery, text and link go to the clipboard, and the player takes them on
    /// from there. Not shared when the picture can't be saved.
    /// </summary>
    public static ShareResult Share(string text, string link = "", Texture? picture = null, string fileName = "Image.png")
    {
        var name = Path.GetFileNameWithoutExtension(fileName);
        if (picture is not null && Gallery.Save(SharedAlbum, name, picture.ToPng()) != Gallery.Result.Saved) return ShareResult.NotShared;

        if ($"{text}\n{link}".Trim('\n') is not "" and var message) Clipboard.Text = message;
        return ShareResult.Shared;
    }
}
