namespace Varnel.Ostrel.Server.Tests;

using Grpc.Core;
using Grpc.Core.Interceptors;
using Grpc.Net.Client;
using Varnel.Ostrel.Proto;

/// <summary>A server on a real port with a data folder, a clock and a seed of its own, and a client that speaks to it.</summary>
sealed class TestWorld : IAsyncDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("world-").FullName;
    GrpcChannel channel = null!;

    TestWorld()
    {
        var content = Path.Combine(folder, "content");
        TestContent.Write(content);
        Options = new ServerOptions
        {
            Data = Path.Combine(folder, "data"),
            Content = content,
            Population = Population.Characters,
            Time = Time,
            Seed = 1,
            Strict = true,
            Log = Log.Add,
        };
    }

    public TestTime Time { get; } = new();
    public List<string> Log { get; } = [];
    public ServerOptions Options { get; private set; }
    public LocalServer Server { get; private set; } = null!;

    /// <summary>The built content as it is, with its pictures and bundles and without the test items.</summary>
    public static ServerOptions Built(ServerOptions options) => options with { Content = TestContent.Built };

    public static async Task<TestWorld> StartAsync(Func<ServerOptions, ServerOptions>? change = null)
    {
        var world = new TestWorld();
        if (change is not null) world.Options = change(world.Options);
        await world.StartServerAsync();
        return world;
    }

    public async Task RestartAsync()
    {
        await StopServerAsync();
        await StartServerAsync();
    }

    public async Task StartServerAsync()
    {
        Server = await LocalServer.StartAsync(Options);
        // The game's client has the same window, and tells why.
        var handler = new SocketsHttpHandler { InitialHttp2StreamWindowSize = 16 << 20 };
        var client = new HttpClient(handler) { Timeout = Timeout.InfiniteTimeSpan };
        channel = GrpcChannel.ForAddress($"http://{Server.ApiAddress}", new GrpcChannelOptions { HttpClient = client });
    }

    public async Task StopServerAsync()
    {
        channel.Dispose();
        await Server.DisposeAsync();
    }

    /// <summary>A connection that sends the given token.</summary>
    public CallInvoker Connect(string token = "") => channel.Intercept(headers =>
    {
        headers.Add("authorization", $"Bearer {token}");
        headers.Add("grpc-internal-encoding-request", "gzip");
        return headers;
    });

    /// <summary>Signs up a new player and in.</summary>
    public async Task<TestPlayer> JoinAsync()
    {
        var signUp = await new Account.AccountClient(Connect()).NoAuthSignUpAsync(new SignUpRequest());
        return await SignInAsync(signUp.Uid);
    }

    public async Task<TestPlayer> SignInAsync(string uid)
    {
        var reply = await new Account.AccountClient(Connect()).NoAuthSignInAsync(new SignInRequest { Uid = uid });
        return new TestPlayer(reply, Connect(reply.AccessToken));
    }

    public async ValueTask DisposeAsync()
    {
        await StopServerAsync();
        Directory.Delete(folder, recursive: true);
    }
}
