using System.Data.Common;
using Engine;
using R3;
using Varnel.Ostrel;
using Varnel.Ostrel.Server;

namespace Desktop;

/// <summary>The game together with the server that it plays on.</summary>
public sealed class Game(string data) : IAsyncDisposable
{
    LocalServer? server;

    /// <summary>What the server is started with the next time.</summary>
    public ServerOptions Options { get; set; } = new() { Data = Path.Combine(data, "server"), NewPlayer = NewPlayer.Room };

    public LocalServer Server => server ?? throw new InvalidOperationException("The server isn't running");

    /// <summary>Can run on any thread, while the window opens.</summary>
    public async Task StartServerAsync()
    {
        server = await LocalServer.StartAsync(Options);

        // A server started again must be found at the old address.
        Options = Options with { ApiPort = Port(server.ApiAddress), WebPort = Port(server.WebAddress) };
    }

    public async Task StopServerAsync()
    {
        if (server is { } running) await running.DisposeAsync();
        server = null;
    }

    /// <summary>Tells the game where its server is and opens the first scene.</summary>
    public async Task OpenAsync(Task serverStarted)
    {
        Device.Version = typeof(Game).Assembly.GetName().Version!.ToString(3);
        try
        {
            var configuration = await Bundle.Builtin.LoadAsync<Configuration>("config/Configuration") ?? throw new InvalidDataException("The configuration is missing");
            using (Loop.Away()) await serverStarted;

            var web = Server.WebAddress;
            configuration.ServerDefine.List.Insert(0, new(new("local", Server.ApiAddress, false, $"{web}/assets", "", $"{web}/maintenance", "", [web])));
            configuration.ExternalUrl.SetBase($"{web}/pages");
            if (Server.World.DamagedStore is { } kept)
                await TellAsync("セーブデータが壊れていたため、\n新しく始めます。\nもとのファイルは次の名前で残してあります。", kept);
            await Scenes.LoadAsync("Start");
            GC.KeepAlive(configuration);
        }
        catch (Exception failure)
        {
            Log.Error(failure.ToString());
            await TellAsync(failure is IOException or UnauthorizedAccessException or DbException
                ? "セーブデータを開けません。\n別のゲームが起動していないか、\nフォルダーに書き込めるかをご確認ください。"
                : "ゲームを開始できません。", failure.Message);
            Device.Fail();
        }
    }

    public async ValueTask DisposeAsync() => await StopServerAsync();

    /// <summary>Before the game runs it has no popups yet, and an empty window would tell nobody why.</summary>
    static async Task TellAsync(string what, string detail)
    {
        var scene = await Scenes.LoadAsync("Notice");
        scene.Search("body")!.Get<Label>()!.Text = $"{what}\n\n{detail}";
        var read = new TaskCompletionSource();
        scene.Search("closeButton")!.Get<Button>()!.Clicked.Subscribe(_ => read.TrySetResult()).AddTo(scene);
        await read.Task;
    }

    static int Port(string address) => new Uri(address.Contains("://") ? address : $"http://{address}").Port;
}
