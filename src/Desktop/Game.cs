using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Server;

namespace Desktop;

/// <summary>The game together with the server that it plays on.</summary>
public sealed class Game(string data, TimeProvider? time = null) : IAsyncDisposable
{
    readonly string serverData = Path.Combine(data, "server");
    LocalServer? server;
    ServerOptions? options;

    public LocalServer Server => server ?? throw new InvalidOperationException("The server isn't running");

    /// <summary>Can run on any thread, while the window opens.</summary>
    public async Task StartServerAsync()
    {
        options ??= new() { Data = serverData, Time = time ?? TimeProvider.System, NewPlayer = NewPlayer.Room };
        server = await LocalServer.StartAsync(options);

        // A server started again must be found at the old address.
        options = options with { ApiPort = Port(server.ApiAddress), WebPort = Port(server.WebAddress) };
    }

    public async Task StopServerAsync()
    {
        if (server is { } running) await running.DisposeAsync();
        server = null;
    }

    /// <summary>Tells the game where its server is and opens the first scene.</summary>
    public async Task OpenAsync(Task serverStarted)
    {
        var configuration = await Bundle.Builtin.LoadAsync<Configuration>("config/Configuration") ?? throw new InvalidDataException("The configuration is missing");
        using (Loop.Away()) await serverStarted;

        var web = Server.WebAddress;
        configuration.ServerDefine.List.Insert(0, new(new("local", Server.ApiAddress, false, $"{web}/assets", "", "", "", [web])));
        configuration.ExternalUrl.SetBase($"{web}/pages");
        await Scenes.LoadAsync("Start");
        GC.KeepAlive(configuration);
    }

    public async ValueTask DisposeAsync() => await StopServerAsync();

    static int Port(string address) => new Uri(address.Contains("://") ? address : $"http://{address}").Port;
}
