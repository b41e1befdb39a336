namespace Desktop;

using System.Collections.Concurrent;
using System.Globalization;
using System.Reflection;
using System.Runtime.InteropServices;
using System.Text;
using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Server;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.World;
using Time = Engine.Time;

/// <summary>Plays a script on the real game and its real server, without a display. Its words lie in <c>Words/</c>.</summary>
sealed class Drive
{
    public const double Patience = 20;

    /// <summary>Stands for all that is fetched by its address.</summary>
    public const string Downloads = "downloads";

    /// <summary>A Wednesday, at noon in Japan.</summary>
    static readonly DateTime FirstDay = new(2027, 1, 13, 3, 0, 0, DateTimeKind.Utc);

    static readonly ILookup<string, MethodInfo> Words = typeof(Drive).Assembly.GetTypes()
        .SelectMany(type => type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic))
        .Where(method => method.IsDefined(typeof(WordAttribute)))
        .ToLookup(method => method.GetCustomAttribute<WordAttribute>()!.Word);

    readonly string folder;
    readonly Shots? shots;
    readonly ConcurrentQueue<string> calls = new(), errors = new();
    readonly List<string> expected = [];
    readonly HashSet<string> met = [];
    Action<string>? betweenRuns;
    bool restarts, stale;
    volatile bool interrupted;

    Drive(string folder, string? shots)
    {
        this.folder = folder;
        this.shots = shots == null ? null : new(shots);
    }

    public Headless Phone { get; private set; } = null!;
    public Driver Driver { get; private set; } = null!;
    public Game Game { get; private set; } = null!;
    public World World => Game.Server.World;

    /// <summary>They outlast a restart of the server.</summary>
    public Mishaps Mishaps => Game.Options.Mishaps;

    /// <summary>Waits until the game has started.</summary>
    public IApplicationProvider Provider => Phone.Until(() => ApplicationManager.Provider != null, Patience)
        ? ApplicationManager.Provider!
        : throw new InvalidOperationException("The game hasn't started");

    /// <summary>Seconds by which replies come late, by the end of their calls' paths.</summary>
    public Dictionary<string, double> Delays { get; } = [];

    SceneType? FirstScene { get; init; }

    string ClockFile => Path.Combine(folder, "clock");

    /// <param name="data">Kept; without one the player's data are temporary.</param>
    /// <param name="afterwards">Gets the running game once the script has ended well.</param>
    public static int Run(
        string[] script, string? data = null, string? shots = null, Action<Drive>? afterwards = null, SceneType? scene = null)
    {
        var folder = data ?? Directory.CreateTempSubdirectory("drive-").FullName;
        var drive = new Drive(folder, shots) { FirstScene = scene };
        try
        {
            return drive.Run(script, afterwards) ? 0 : 1;
        }
        catch (IOException) when (drive.interrupted)
        {
            // Its terminal was closed, and takes no report.
            return 1;
        }
        finally
        {
            if (data == null) Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>The server works on other threads, so the loop can stand still.</summary>
    public static void Await(Func<Task> work) => Task.Run(work).GetAwaiter().GetResult();

    /// <summary>Runs the game until one of its tasks has ended.</summary>
    public void Finish(Task task)
    {
        if (!Phone.Until(() => task.IsCompleted, Patience)) throw new InvalidOperationException("The game didn't finish");
        task.GetAwaiter().GetResult();
    }

    /// <inheritdoc cref="Finish(Task)"/>
    public T Finish<T>(Task<T> task)
    {
        Finish((Task)task);
        return task.Result;
    }

    /// <summary>Does something on the server as the player who is signed in here.</summary>
    public void AsPlayer(Action<Call> act)
    {
        var mycode = Provider.UserModel.Account.Mycode;
        if (mycode == "") throw new InvalidOperationException("Nobody has entered yet");

        World.Act(World.Act(0, call => Players.Find(call, mycode)), act);
    }

    public bool IsScene(string name) => ApplicationManager.Provider is { } provider
        && provider.SceneHandler.CurrentScene.ToString() == name && !provider.LayerHandler.ExistsCurtain();

    public void ToTitle()
    {
        Phone.Until(() => Provider.SceneHandler.CurrentScene is not (SceneType.Unknown or SceneType.Start), Patience);
        Provider.SceneHandler.LoadScene(SceneType.Title);
        Phone.Run(0.1);
        if (!Phone.Until(() => IsScene(nameof(SceneType.Title)), Patience)) throw new InvalidOperationException("The title didn't come");

        // What a refused call has told the player outlasts its scene.
        for (var popups = 0; popups < 5 && Provider.LayerHandler.Exists(LayerType.System, SubLayerType.Popup); popups++)
        {
            Phone.Press("Escape");
            Phone.Run(0.4);
        }
    }

    /// <summary>Steps until all calls that the game has begun are answered.</summary>
    public void Settle() => Phone.Until(() => !Phone.IsBusy);

    /// <summary>Ends the program after this step and starts it anew with the same data.</summary>
    /// <param name="meanwhile">Gets the data folder while the program doesn't run.</param>
    public void Restart(Action<string>? meanwhile = null)
    {
        // The failure of a call that is cut off would be reported in the next run, which shares this process.
        Settle();
        betweenRuns = meanwhile;
        restarts = true;
        Driver.Quit();
    }

    /// <summary>From now on errors that contain the text don't fail the script, but one of them must come.</summary>
    public void Expect(string text) => expected.Add(text);

    /// <summary>From now on errors that contain the text don't fail the script.</summary>
    public void Allow(string text)
    {
        expected.Add(text);
        met.Add(text);
    }

    /// <summary>Fails at the first error of client or server that the script didn't expect.</summary>
    public void CheckErrors()
    {
        while (errors.TryDequeue(out var error))
        {
            if (!expected.Exists(error.Contains))
            {
                Console.WriteLine($"# {error.ReplaceLineEndings("\n# ")}");
                throw new InvalidOperationException($"An error was logged: {error.Split('\n')[0]}");
            }
            met.UnionWith(expected.Where(error.Contains));
        }
    }

    /// <summary>Forgets the calls up to the first that contains the text; false if there was none.</summary>
    public bool TakeCall(string text)
    {
        while (calls.TryDequeue(out var call))
            if (call.Contains(text)) return true;
        return false;
    }

    bool Run(string[] script, Action<Drive>? afterwards)
    {
        var line = 0;
        var options = default(ServerOptions);
        TimeUtility.Zone = TimeUtility.TownZone;
        Log.Written += errors.Enqueue;
        using var sigint = PosixSignalRegistration.Create(PosixSignal.SIGINT, Interrupt);
        using var sigterm = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Interrupt);
        using var sighup = PosixSignalRegistration.Create(PosixSignal.SIGHUP, Interrupt);
        while (true)
        {
            using var phone = Phone = Headless.Start();
            Start(options, script);
            // The check takes longer than a frame, which would spoil a measurement.
            if (afterwards is null && !Phone.Paints) Phone.Stepped += new DeadButtons().Check;
            try
            {
                if (!Driver.Run(script, line))
                {
                    shots?.SaveFailure(phone);
                    return false;
                }
                if (restarts) continue;
                if (!MetAllTrouble()) return false;

                afterwards?.Invoke(this);
                return true;
            }
            finally
            {
                line = Driver.Line;
                options = Game.Options;
                Await(Game.StopServerAsync);
                if (Directory.Exists(folder)) Disk.Replace(ClockFile, Encoding.UTF8.GetBytes(Phone.Now.ToString("O")), flush: false);
            }
        }
    }

    /// <summary>Fails the present step, so that the server stops and temporary data go.</summary>
    void Interrupt(PosixSignalContext context)
    {
        context.Cancel = true;
        interrupted = true;
        // The loop may be waiting for an answer.
        Loop.Post(static () => { });
    }

    /// <summary>A script proves nothing about trouble that never came.</summary>
    bool MetAllTrouble()
    {
        string[] missed =
        [
            .. expected.Except(met).Select(text => $"No error contained '{text}'"),
            .. Mishaps.Waiting.Select(call => $"The call '{call}' that was to fail never came"),
        ];
        foreach (var miss in missed) Console.WriteLine($"At the end: FAILED: {miss}");
        return missed.Length == 0;
    }

    void Start(ServerOptions? earlier, string[] script)
    {
        restarts = false;
        betweenRuns?.Invoke(folder);
        DataFolder.Use(folder);
        Phone.Now = File.Exists(ClockFile) ? DateTime.Parse(File.ReadAllText(ClockFile), null, DateTimeStyles.RoundtripKind) : FirstDay;
        // Painting takes most of the time, so only a script that measures has every frame painted.
        Phone.Paints = Array.Exists(script, line => line.Trim() == "stats");
        Phone.IsPatient = true;
        Phone.Delay = DelayOf;
        Phone.Stepped += () =>
        {
            if (interrupted) throw new InvalidOperationException("The program was told to end");
        };

        Game = new(folder) { FirstScene = FirstScene };
        Game.Options = earlier
            ?? Game.Options with
            {
                Time = new SteppedClock(),
                Log = Hear,
                Seed = 1,
                Strict = true,
                Popups = false,
                LoginBoards = false,
                NewPlayer = NewPlayer.Room,
                PickupPhotos = false,
            };
        var serverStarted = Task.Run(Game.StartServerAsync);
        Game.OpenAsync(serverStarted).Forget();
        Task.WaitAny(serverStarted);

        Driver = new(Phone, Console.Out) { IsScene = IsScene };
        foreach (var methods in Words)
            Driver[methods.Key] = rest => Play(methods, rest);
        Driver.Beginning += ReloadBefore;
        Driver.Ended += CheckErrors;
        shots?.Follow(Phone, Driver);
    }

    double DelayOf(string path)
    {
        foreach (var (call, seconds) in Delays)
            if (path.EndsWith($"/{call}") || path.EndsWith($".{call}")) return seconds;
        if (!path.Contains('/')) return 0;
        return Delays.GetValueOrDefault(path.StartsWith('/') || path.Contains("/store/") ? Mishaps.Any : Downloads);
    }

    void Play(IEnumerable<MethodInfo> methods, string rest)
    {
        try
        {
            foreach (var method in methods) method.CreateDelegate<Action<Drive, string>>()(this, rest);
        }
        catch (Exception refusal) when (refusal is Refusal or StartException)
        {
            throw new InvalidOperationException(refusal.Message, refusal);
        }
    }

    void ReloadBefore(string word)
    {
        var reloads = Words[word].Any(method => method.GetCustomAttribute<WordAttribute>()!.Reloads);
        if (stale && !reloads)
        {
            ToTitle();
            WayIn.Enter(this, "");
        }
        stale = reloads;
    }

    void Hear(string call)
    {
        calls.Enqueue(call);
        Game.LogFailure(call);
    }

    /// <summary>Gives the server the client's clock.</summary>
    sealed class SteppedClock : TimeProvider
    {
        public override DateTimeOffset GetUtcNow() => Time.UtcNow;
        public override TimeZoneInfo LocalTimeZone => TimeUtility.Zone;
    }
}
