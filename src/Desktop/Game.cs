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
    public ServerOptions Options { get; set; } =
        new() { Data = DataFolder.ServerIn(data), Popups = true, Log = LogFailure, Device = new("") };

    /// <summary>A developer's scene to begin with, instead of the configuration's.</summary>
    public SceneType? FirstScene { get; init; }

    public bool HasServer => server != null;

    public LocalServer Server => server ?? throw new InvalidOperationException("The server isn't running");

    /// <summary>Of all that the server reports, its faults belong in the program's log.</summary>
    public static void LogFailure(string line)
    {
        if (line.Contains("failed: ")) Log.Error(line);
    }

    /// <summary>Can run on any thread, while the window opens.</summary>
    public async Task StartServerAsync() => server = await LocalServer.StartAsync(Options);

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
            await Scenes.LoadAsync("Opening");
            var configuration = await Bundle.Builtin.LoadAsync<Configuration>("config/Configuration")
                ?? throw new InvalidDataException("The configuration is missing");
            if (await Bundle.Builtin.LoadAsync<Sprite>("config/icon") is { } icon) Device.SetIcon(icon);
            if (await Bundle.Builtin.LoadAsync<Sprite>("config/sides") is { } sides) Device.SetSides(sides);
            await Loop.Outside(serverStarted);
            Options.Device.Value = Device.Id;

            var web = Server.WebAddress;
            configuration.ServerDefine.List.Insert(0, new(new(
                "local", Server.ApiAddress, Secure: false, $"{web}/assets", "", $"{web}/maintenance", "", [web], $"{web}/store", $"{web}/push")));
            configuration.IsServerNew = Server.World.IsNew;
            if (FirstScene is { } first) configuration.DefaultSceneType = first;
            configuration.ExternalUrl.SetBase($"{web}/pages");
            if (Server.World.Damage is { } world) await TellOfDamageAsync(world.Restored, world.KeptAs, "新しく始めます。");
            if (Prefs.Damage is { } prefs) await TellOfDamageAsync(prefs.Restored, prefs.KeptAs, "読めた部分だけで続けます。");
            await Scenes.LoadAsync("Start");
            GC.KeepAlive(configuration);
        }
        catch (Exception failure)
        {
            var ofFiles = failure is IOException or UnauthorizedAccessException or DbException or StartException;
            Log.Error(ofFiles ? failure.Message : failure.ToString());
            try
            {
                await TellAsync(failure switch
                {
                    _ when !ofFiles => "ゲームを開始できません。",
                    StartException { Notice: { } notice } => notice,
                    _ when Files.IsFull(Options.Data) => DiskSpace.TooLittle,
                    _ => "セーブデータを開けません。\n別のゲームが起動していないか、\nフォルダーに書き込めるかをご確認ください。",
                }, failure.Message);
            }
            finally
            {
                // Damaged program files may not even hold the notice.
                Device.Fail();
            }
        }
    }

    /// <summary>Follows an address such as "nestaval://jump/Pot/invite" as soon as the player is in the game.</summary>
    public static async Task FollowAsync(string link)
    {
        await Wait.Until(() => ApplicationManager.Provider != null);
        await ApplicationManager.Provider!.Service.FollowFromOutsideAsync(link);
    }

    public async ValueTask DisposeAsync() => await StopServerAsync();

    static Task TellOfDamageAsync(bool restored, string? keptAs, string otherwise) => TellAsync(
        $"セーブデータが{(keptAs is null ? "見つからなかった" : "壊れていた")}ため、\n{(restored ? "予備のデータから元に戻しました。" : otherwise)}",
        keptAs is null ? "" : $"もとのファイルは次の名前で残してあります。\n{Path.GetFileName(keptAs)}");

    /// <summary>Before the game runs it has no popups yet, and an empty window would tell nobody why.</summary>
    static async Task TellAsync(string what, string detail)
    {
        var scene = await Scenes.LoadAsync("Notice");
        scene.Search("body")!.Get<Label>()!.Text = what;
        var small = scene.Search("detail")!.Get<Label>()!;
        small.Text = detail;
        small.Node.Active = detail != "";
        var read = new TaskCompletionSource();
        scene.Search("closeButton")!.Get<Button>()!.Clicked.Subscribe(_ => read.TrySetResult()).AddTo(scene);
        await read.Task;
    }
}
