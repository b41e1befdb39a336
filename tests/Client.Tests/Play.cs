namespace Client.Tests;

using Client.Tests.Framework;
using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Server;

/// <summary>The whole game on its own server, for what a script can't look at.</summary>
sealed class Play : IDisposable
{
    /// <summary>What a patient player presses, the first that a finger reaches.</summary>
    static readonly string[] WayIn = ["yesButton", "okButton", "closeButton", "agreeButton", "startButton", "signupButton"];

    readonly string folder = Directory.CreateTempSubdirectory("play-").FullName;

    /// <summary>Starts the game and waits for the title.</summary>
    /// <param name="heard">Hears each call on the server; what it throws is that call's answer.</param>
    public Play(Action<string>? heard = null, Population population = Population.Characters)
    {
        Files.Use(folder);
        // What the calendar offers must not depend on the day on which the tests run.
        Phone.Now = new(2027, 1, 13, 3, 0, 0, DateTimeKind.Utc);
        var options = new ServerOptions
        {
            LoginBoards = false,
            PickupPhotos = false,
            Data = Path.Combine(folder, "server"),
            NewPlayer = NewPlayer.Room,
            Population = population,
            Time = new Net.SharedTime(Phone.Now),
            Seed = 1,
            Log = heard ?? (static _ => { }),
        };
        // On another thread, since the loop stands still meanwhile.
        Server = Task.Run(() => LocalServer.StartAsync(options)).Result;

        var configuration = Phone.Result(Bundle.Builtin.LoadAsync<Configuration>("config/Configuration"))!;
        var web = Server.WebAddress;
        configuration.ServerDefine.List.Insert(
            0, new(new("test", Server.ApiAddress, false, $"{web}/assets", "", "", "", [web], $"{web}/store")));
        Phone.Finish(Scenes.LoadAsync("Start"));
        Phone.Until(() => IsAtRestIn(SceneType.Title), seconds: 20);
    }

    public Headless Phone { get; } = Headless.Start();
    public LocalServer Server { get; }
    public IApplicationProvider App => ApplicationManager.Provider!;

    /// <summary>A new player in the room. The task is complete at once, since the loop must stay on the test's thread.</summary>
    public static Task<Play> InRoomAsync(Action<string>? heard = null, Population population = Population.Characters)
    {
        var game = new Play(heard, population);
        for (var i = 0; i < 300 && !IsAtRestIn(SceneType.Pot); i++)
        {
            if (WayIn.SelectMany(Sight.Of).Select(seen => seen.TouchPoint()).FirstOrDefault(point => point != null) is { } button)
                game.Phone.Tap(button);
            game.Phone.Run(0.7);
        }
        if (IsAtRestIn(SceneType.Pot)) return Task.FromResult(game);

        using (game) throw new InvalidOperationException($"The room didn't come:\n{game.Phone.Tree()}");
    }

    public void Dispose()
    {
        Task.Run(async () => await Server.DisposeAsync()).Wait();
        Phone.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    public static bool IsAtRestIn(SceneType scene) => ApplicationManager.Provider is { LayerHandler: var layers } app
        && app.SceneHandler.CurrentScene == scene
        && !layers.ExistsCurtain() && !layers.AlreadyLoading() && !layers.HasAnySublayer(LayerType.System);
}
