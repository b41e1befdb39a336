/*
 * Measures what one call costs in processor time through NetworkHandler and through the bare
 * generated client. Run starts this same assembly as a second process, reads the address it
 * prints, signs a new player up and then lets the two sides take turns round by round. Measure
 * makes a round's calls one after another, and Await steps the Headless phone until each is done.
 * Closing the server's input ends it, and the medians of both sides become the Result.
 */
using System.Diagnostics;
using Engine;
using Grpc.Core;
using Grpc.Net.Client;
using R3;
using Varnel.Ostrel;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server;

namespace Bench;

/// <summary>
/// Compares calls through the game's network layer with the bare generated stub, in the client's processor time; the
/// server is another process.
/// </summary>
static class ServerCalls
{
    /// <summary>
    /// A round yields the average of 40 calls and the median is taken over 300 rounds, so each side
    /// makes 12,000 measured calls.
    /// </summary>
    const int Rounds = 300, Calls = 40;

    public static Result Run(Headless phone)
    {
        var folder = Directory.CreateTempSubdirectory("calls-").FullName;
        using var server = Process.Start(new ProcessStartInfo("dotnet", [typeof(ServerCalls).Assembly.Location, "serve", folder])
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
        })!;
        // Blocks until the server prints its address, which ServeAsync does only once StartAsync
        // has completed, so no call can come too early.
        var address = server.StandardOutput.ReadLine()!;
        Files.Use(folder);
        using var prefs = new UserPrefs("password");
        using var network = new NetworkHandler(null!, _ => { });
        using var clock = network.UpdateServerTimeObservable.Subscribe(TimeUtility.UpdateServerTime);
        var player = new UserAccountModel(network, prefs);
        network.CreateSession(new(new("bench", address, false, "", "", "", "", [])), player, new TemporaryData());
        // TimeUtility gets this machine's time before the first call; server times then arrive
        // through the subscription above.
        TimeUtility.UpdateServerTime(DateTimeOffset.UtcNow.ToUnixTimeMilliseconds());
        SignUp(phone, network, player);

        using var channel =
            GrpcChannel.ForAddress($"http://{address}", new() { HttpClient = new HttpClient { Timeout = Timeout.InfiniteTimeSpan } });
        var stub = new Account.AccountClient(channel);
        // Built once, and only after SignUp, since the token belongs to the player created there.
        var headers = new Metadata { { "Authorization", $"Bearer {player.AccessToken.Token}" } };

        double[] times = new double[Rounds], plainTimes = new double[Rounds];
        long bytes = 0;
        for (var round = 0; round < Rounds; round++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            times[round] = Measure(phone, call => call % 2 == 0 ? AskAsync(network) : AskAgainAsync(network));
            // Counts what this thread allocates, the phone's steps included. Each round overwrites
            // the figure, so the last round's is reported.
            bytes = (GC.GetAllocatedBytesForCurrentThread() - before) / Calls;
            plainTimes[round] = Measure(phone, _ => AskPlainlyAsync(stub, headers));
        }
        Array.Sort(times);
        Array.Sort(plainTimes);

        // The end of its input lets ServeAsync finish and dispose the server. The folder holds the
        // server's data, so it is deleted only after the process has exited.
        server.StandardInput.Close();
        server.WaitForExit();
        Directory.Delete(folder, recursive: true);
        return new("server call", times[Rounds / 2], plainTimes[Rounds / 2], bytes);
    }

    /// <summary>The other process: a server until its input ends.</summary>
    public static async Task ServeAsync(string folder)
    {
        await using var server = await LocalServer.StartAsync(new() { Data = Path.Combine(folder, "server") });
        Console.WriteLine(server.ApiAddress);
        await Console.In.ReadToEndAsync();
    }

    /// <summary>Milliseconds that the processor works for one call.</summary>
    static double Measure(Headless phone, Func<int, Task> call)
    {
        // Counts the time of the whole process on all threads, in user and kernel mode. Waiting
        // for the server adds nothing by itself, but the phone's steps meanwhile do. 20 ms over 40
        // calls give 0.5 ms a call.
        var before = Environment.CpuUsage.TotalTime;
        for (var i = 0; i < Calls; i++) Await(phone, call(i));
        return (Environment.CpuUsage.TotalTime - before).TotalMilliseconds / Calls;
    }

    static void Await(Headless phone, Task task)
    {
        while (!task.IsCompleted) phone.Step();
        // Throws a failed call's own exception, not an AggregateException, and so ends the
        // benchmark.
        task.GetAwaiter().GetResult();
    }

    static void SignUp(Headless phone, NetworkHandler network, UserAccountModel player)
    {
        // The reply's ids must be in the player before the second call, which asks for that
        // player's account.
        Await(phone, network.AsyncNoAuthUnaryCall(
            invoker => new Account.AccountClient(invoker).NoAuthSignUpAsync(new SignUpRequest()),
            reply => player.UpdateUserId(reply.Uid, reply.Mid, reply.Mycode, reply.EncMycode), null, false, NetworkErrorNotifyRule.Ignore));
        Await(phone, AskAgainAsync(network));
    }

    // Two call sites by turns, since one alone would be refused as a second tap.
    static async Task AskAsync(INetworkHandler network) => Check(await network.AsyncUnaryCallTask(
        invoker => new Account.AccountClient(invoker).GetAccountAsync(new Empty()), false, NetworkErrorNotifyRule.OpenTiming));

    static async Task AskAgainAsync(INetworkHandler network) => Check(await network.AsyncUnaryCallTask(
        invoker => new Account.AccountClient(invoker).GetAccountAsync(new Empty()), false, NetworkErrorNotifyRule.OpenTiming));

    static async Task AskPlainlyAsync(Account.AccountClient stub, Metadata headers)
    {
        await Loop.Outside(stub.GetAccountAsync(new Empty(), headers).ResponseAsync);
    }

    /// <summary>
    /// The network layer returns a failure inside its result. Thrown here, it can't pass for a fast
    /// call.
    /// </summary>
    static void Check(NetworkTaskResult<LoginIdReply> result)
    {
        if (result.Error != null) throw result.Error;
    }
}
