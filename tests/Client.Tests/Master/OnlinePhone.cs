namespace Client.Tests.Master;

using Corvel;
using Engine;
using Google.Protobuf;
using Grpc.Core;
using Grpc.Core.Interceptors;
using Grpc.Net.Client;
using R3;
using Varnel.Ostrel;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server;

/// <summary>A phone whose player is signed in at a server with the given master tables.</summary>
sealed class OnlinePhone : IUserId, IDisposable
{
    public static readonly DateTimeOffset Start = new(2026, 4, 1, 3, 0, 0, TimeSpan.Zero);

    readonly string folder = Directory.CreateTempSubdirectory("phone-").FullName;
    readonly Headless phone;
    LocalServer server;
    GrpcChannel channel;

    public OnlinePhone(params IMessage[] tables)
    {
        WriteTables(tables);
        server = LocalServer.StartAsync(Options()).Result;
        channel = Connect();
        var account = new Account.AccountClient(channel);
        SignIn = account.NoAuthSignIn(new SignInRequest { Uid = account.NoAuthSignUp(new SignUpRequest()).Uid });
        Network = new(Invoker());

        phone = Headless.Start();
        Files.Use(folder);
        Prefs = new UserPrefs("key");
        TimeUtility.UpdateServerTime(Start.ToUnixTimeMilliseconds());
    }

    public SignInReply SignIn { get; }
    public DirectNetwork Network { get; private set; }
    public UserPrefs Prefs { get; }
    public Varnel.Ostrel.Server.World.World World => server.World;
    public string CacheFile => Path.Combine(folder, "lmc", "lookup_stored.0.0");

    public string Uid => SignIn.Uid;
    public ulong Mid => SignIn.Mid;
    public string Mycode => SignIn.Mycode;
    public string EncMycode => "";
    public Observable<ulong> ChangedMidObservable => Observable.Return(Mid);

    /// <summary>The tables as a fresh start of the program has them.</summary>
    public MasterHandler StartMaster(string password = "password")
    {
        var master = new MasterHandler(Network, new LocalMasterCacheLoader(Path.Combine(folder, "lmc"), new System.Security.SecureString().Set(password)), Prefs);
        Network.ChecksumHeard = master.UpdateMasterChecksum;
        return master;
    }

    /// <summary>Makes a call of no consequence, which brings the server's news.</summary>
    public void Greet() => Await(Network.AsyncUnaryCallTask(
        invoker => new WishList.WishListClient(invoker).AllListAsync(new ItemListRequest { Mycode = Mycode }), true, NetworkErrorNotifyRule.Ignore));

    public void Await(Task task)
    {
        Assert.True(phone.Until(() => task.IsCompleted));
        task.GetAwaiter().GetResult();
    }

    public T Await<T>(Task<T> task)
    {
        Await((Task)task);
        return task.Result;
    }

    public void Until(Func<bool> condition) => Assert.True(phone.Until(condition));

    /// <summary>The server comes back with some tables changed.</summary>
    public void Publish(params IMessage[] tables)
    {
        var context = SynchronizationContext.Current;
        SynchronizationContext.SetSynchronizationContext(null);
        StopServer();
        WriteTables(tables);
        server = LocalServer.StartAsync(Options()).Result;
        channel = Connect();
        var signIn = new Account.AccountClient(channel).NoAuthSignIn(new SignInRequest { Uid = Uid });
        SignIn.AccessToken = signIn.AccessToken;
        Network = new(Invoker()) { ChecksumHeard = Network.ChecksumHeard };
        SynchronizationContext.SetSynchronizationContext(context);
    }

    public void Dispose()
    {
        Prefs.Dispose();
        TimeUtility.Reset();
        phone.Dispose();
        StopServer();
        Directory.Delete(folder, recursive: true);
    }

    ServerOptions Options() => new() { Data = Path.Combine(folder, "server"), Content = Path.Combine(folder, "content"), Time = new Clock(), Seed = 1, Strict = true };

    GrpcChannel Connect() => GrpcChannel.ForAddress($"http://{server.ApiAddress}");

    CallInvoker Invoker() => channel.Intercept(headers =>
    {
        headers.Add("authorization", $"Bearer {SignIn.AccessToken}");
        return headers;
    });

    void StopServer()
    {
        channel.Dispose();
        server.DisposeAsync().AsTask().Wait();
    }

    void WriteTables(IMessage[] tables)
    {
        Directory.CreateDirectory(Path.Combine(folder, "content", "master"));
        foreach (var table in tables) File.WriteAllBytes(Path.Combine(folder, "content", "master", table.GetType().Name + ".pb"), table.ToByteArray());
    }

    sealed class Clock : TimeProvider
    {
        public override DateTimeOffset GetUtcNow() => Start;
    }
}
