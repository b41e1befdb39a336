/*
 * Connects a headless phone and the client's network, master and user objects to a LocalServer
 * through a Cable, with the files of both sides in one temporary folder. The constructor fills the
 * folder with a copy of the built world and the test's own tables, starts the server and then
 * creates the session. Await steps the phone's frames until a task ends, so tests use it instead
 * of blocking on client calls. StopServer and StartServer keep the folder, so a restarted server
 * finds its data again. Log and Headers collect what was exchanged until Join or a look at Calls
 * clears them.
 */
namespace Client.Tests.Net;

using System.Collections.Concurrent;
using Corvel;
using Engine;
using Google.Protobuf;
using R3;
using Varnel.Ostrel;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Server;

/// <summary>A phone that plays on a local server through a real connection.</summary>
sealed class Online : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("online-").FullName;
    LocalServer? server;

    /// <param name="tables">The server's master tables.</param>
    public Online(params IMessage[] tables)
    {
        Phone = Headless.Start();
        // A fixed start makes the server's time independent of the day the tests run. From there
        // it advances with Time.Real.
        Clock = new(new(2026, 4, 1, 3, 0, 0, TimeSpan.Zero));
        // Must come before UserPrefs is created, which is given no path and keeps its file in the
        // folder chosen here.
        Files.Use(folder);
        Device.Version = "1.0.0";
        Prefs = new("password");
        Network = new(Connecting, headers =>
        {
            Headers.Add(headers.Select(header => header.Key));
            ChecksumHeard(headers.GetValue("q7-master-checksum")!);
        });
        Master = new(Network, new(Path.Combine(folder, "lmc"), new System.Security.SecureString().Set("password")), Prefs);
        // The scene is passed as a function, so a test that sets Scene later is heard.
        User = new(Network, Master, () => Scene, Prefs, TemporaryData);
        Network.ErrorPopupObservable.Subscribe(Popups.Add);
        Network.UpdateServerTimeObservable.Subscribe(TimeUtility.UpdateServerTime);
        Directory.CreateDirectory(Path.Combine(folder, "content", "pages"));
        // The copy must come before the tables: WriteTables overwrites files, but File.Copy throws
        // when its target exists. Both must precede StartServer, which reads them.
        CopyBuiltWorld();
        WriteTables(tables);
        StartServer();
        // Needs the running server, whose WebAddress goes into the session's settings. Until this
        // call Network has no session.
        Choose("first");
        TimeUtility.UpdateServerTime(Clock.GetUtcNow().ToUnixTimeMilliseconds());
    }

    public Headless Phone { get; }
    public SharedTime Clock { get; }
    public Cable Cable { get; } = new();
    public Connecting Connecting { get; } = new();
    public MasterHandler Master { get; }
    public UserModel User { get; }
    public UserAccountModel Player => User.AccountEntity;
    public SceneType Scene { get; set; } = SceneType.Pot;
    public UserPrefs Prefs { get; }
    public TemporaryData TemporaryData { get; } = new();
    public NetworkHandler Network { get; }
    public NetworkSession Session => Network.Session!;
    /// <summary>
    /// Null between StopServer and the next StartServer.
    /// </summary>
    public LocalServer Server => server!;

    /// <summary>Hears what the server says of its master tables with each reply.</summary>
    public Action<string> ChecksumHeard { get; set; } = _ => { };

    public List<ErrorPopupParam> Popups { get; } = [];
    public List<IEnumerable<string>> Headers { get; } = [];

    /// <summary>Hears of each call before its answer leaves the server.</summary>
    public Action<string> Answering { get; set; } = _ => { };

    /// <summary>The server's line for each call.</summary>
    public ConcurrentQueue<string> Log { get; } = [];

    /// <summary>The names of the calls that the server has answered since the last look.</summary>
    public string Calls
    {
        get
        {
            // Takes the first word of a line and of that the part after the last slash, so a line
            // beginning "x.Account/GetAccount " gives "GetAccount". Read this when no call is
            // under way, since a line that arrives between here and Clear is dropped.
            var names = Log.Select(line => line.Split(' ')[0].Split('/')[^1]).ToList();
            Log.Clear();
            return string.Join(" ", names);
        }
    }

    public void StartServer()
    {
        var options = new ServerOptions
        {
            Data = Path.Combine(folder, "server"),
            Content = Path.Combine(folder, "content"),
            World = WorldFolder,
            Population = Population.Nobody,
            Time = Clock,
            Seed = 1,
            Strict = true,
            Log = line =>
            {
                // Inside the lambda Log is this class's queue, not the option being set. The line
                // is queued first, so an Answering handler already finds its call there.
                Log.Enqueue(line);
                Answering(line);
            },
        };
        // Task.Run keeps the continuations off this thread's synchronization context, which could
        // not run them while Result blocks.
        server = Task.Run(() => LocalServer.StartAsync(options)).Result;
        // The tables of these tests lack the items of the welcome gifts.
        server.World.ChangeRule("gift.welcome", "[]");
        // The session knows only the cable's address, so a restarted server is reached without a
        // new session.
        Cable.Server = server.ApiAddress;
    }

    /// <summary>Moves the clocks of both.</summary>
    public void PassTime(TimeSpan span)
    {
        Phone.Run(0.5);
        Clock.Ahead += span;
        // Setting Ahead moves only the server. The client keeps its own idea of the server's time
        // and is told here, so that it notices expired tokens before its next call.
        TimeUtility.UpdateServerTime(Clock.GetUtcNow().ToUnixTimeMilliseconds());
    }

    public void StopServer()
    {
        Cable.Server = "";
        Task.Run(async () => await server!.DisposeAsync()).Wait();
        // Tells Dispose that there is no server left to stop.
        server = null;
    }

    /// <summary>Begins anew with the same server under a name.</summary>
    public void Choose(string name) =>
        Network.CreateSession(
            new(new(name, Cable.Address, false, "", "", $"{server?.WebAddress}/pages/maintenance", "", [])), Player, TemporaryData);

    /// <summary>The clients' tables, and entries in place of the built ones of their kind. Takes effect when the server starts.</summary>
    public void WriteTables(params IMessage[] messages)
    {
        var master = Directory.CreateDirectory(Path.Combine(folder, "content", "master")).FullName;
        // Messages are grouped by type because each type has one file. A type from MasterReply's
        // namespace is a client table, of which the last message given wins. Other messages become
        // the entries "0", "1" and so on of one list, which replaces the built list of that type
        // entirely.
        foreach (var kind in messages.GroupBy(message => message.GetType()))
        {
            if (kind.Key.Namespace == typeof(MasterReply).Namespace)
            {
                File.WriteAllBytes(Path.Combine(master, kind.Key.Name + ".pb"), kind.Last().ToByteArray());
                continue;
            }
            var entries = kind.Select((message, index) => new Entry { Name = $"{index}", Message = message.ToByteString() });
            File.WriteAllBytes(Path.Combine(WorldFolder, kind.Key.FullName + ".pb"), new EntryList { Entries = { entries } }.ToByteArray());
        }
    }

    string WorldFolder => Path.Combine(folder, "world");

    void CopyBuiltWorld()
    {
        // These options serve only to read the default World folder; no server starts with them.
        var built = new ServerOptions { Data = "" }.World;
        // File.Copy creates no folders, so any further subfolder of the built world would have to
        // be created here too.
        Directory.CreateDirectory(Path.Combine(WorldFolder, "rules"));
        foreach (var file in Directory.GetFiles(built, "*", SearchOption.AllDirectories))
            File.Copy(file, Path.Combine(WorldFolder, Path.GetRelativePath(built, file)));
    }

    /// <summary>
    /// Puts a page where the address that Choose gives the session points. The pages folder exists
    /// since the constructor.
    /// </summary>
    public void WriteMaintenancePage() => File.WriteAllText(Path.Combine(folder, "content", "pages", "maintenance"), "{}");

    /// <summary>Signs up and in.</summary>
    public void Join()
    {
        var joined = false;
        Await(Session.SignUpAsync(() => joined = true, null));
        Assert.True(joined);
        // Clears the traces of signing up, so that a test's Calls and Headers begin with its own
        // calls.
        Log.Clear();
        Headers.Clear();
        Phone.Run(0.5);
    }

    public Task<NetworkTaskResult<LoginIdReply>> AskLoginAsync() => Network.AsyncUnaryCallTask(
        invoker => new Account.AccountClient(invoker).GetAccountAsync(new Empty()), true, NetworkErrorNotifyRule.OpenTiming);

    public Task<NetworkTaskResult<ProfileInfo>> AskProfileAsync() => Network.AsyncUnaryCallTask(
        invoker => new Profile.ProfileClient(invoker).GetMyInfoAsync(new Empty()), false, NetworkErrorNotifyRule.OpenTiming);

    public void Await(Task task)
    {
        // Sixty seconds by the machine's own timer, which PassTime does not move.
        var until = Environment.TickCount64 + 60_000;
        while (!task.IsCompleted && Environment.TickCount64 < until) Phone.Step();
        Assert.True(task.IsCompleted, "The call never ended");
        // Rethrows the task's own exception, where Wait would wrap it in an AggregateException.
        task.GetAwaiter().GetResult();
    }

    public T Await<T>(Task<T> task)
    {
        // The cast selects the other overload; without it this method would call itself without
        // end.
        Await((Task)task);
        return task.Result;
    }

    /// <summary>Goes on although an answer is missing.</summary>
    public void StepUnanswered(int frames = 1)
    {
        for (; frames > 0; frames--) Phone.StepUnanswered();
    }

    public void Dispose()
    {
        // The client goes first, then the server if a test has not already stopped it, and the
        // folder last, because both keep files in it.
        Network.Dispose();
        if (server != null) StopServer();
        Cable.Dispose();
        TimeUtility.Reset();
        Prefs.Dispose();
        Phone.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
