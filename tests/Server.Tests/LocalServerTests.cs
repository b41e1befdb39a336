/*
 * Tests how the server stops and comes back, as seen by a client that stays connected. One test
 * replaces the server under an open connection, the other stops it while a call holds the world
 * and a second call waits.
 */
namespace Varnel.Ostrel.Server.Tests;

using Grpc.Core;
using Varnel.Ostrel.Proto;

public sealed class LocalServerTests
{
    [Fact]
    public async Task A_client_finds_the_server_again_when_it_comes_back_on_the_same_port()
    {
        await using var world = await TestWorld.StartAsync();
        var connection = world.Connect();
        var account = new Account.AccountClient(connection);
        await account.NoAuthSignUpAsync(new SignUpRequest());

        await world.Server.DisposeAsync();
        var away = await Assert.ThrowsAsync<RpcException>(async () => await account.NoAuthSignUpAsync(new SignUpRequest()));
        // The same options bring the server back where the old connection looks for it. The
        // sign-up below has no assertion, since it would throw if it failed.
        await using var again = await LocalServer.StartAsync(world.Options);
        await account.NoAuthSignUpAsync(new SignUpRequest());

        // A call that meets the connection while it breaks ends as Internal.
        Assert.Contains(away.StatusCode, new[] { StatusCode.Unavailable, StatusCode.Internal });
    }

    [Fact]
    public async Task Calls_in_flight_do_not_keep_the_server_from_stopping()
    {
        await using var world = await TestWorld.StartAsync();
        await world.JoinAsync();
        using var busy = new ManualResetEventSlim();
        // Without this option the rest of the test could run inside SetResult, on the thread that
        // is holding the world.
        var held = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        var holding = Task.Run(() => world.Server.World.Act(0, _ =>
        {
            held.SetResult();
            // The limit keeps a failing test from hanging: if stopping waited for this call, it
            // would end after 20 seconds and endedWhileHeld would be false.
            return busy.Wait(TimeSpan.FromSeconds(20));
        }));
        await held.Task;
        var waiting = new Account.AccountClient(world.Connect()).NoAuthSignUpAsync(new SignUpRequest());
        // Gives the sign-up time to reach the server, so that it is in flight when the server
        // stops.
        await Task.Delay(100);

        var stopping = world.Server.DisposeAsync().AsTask();
        var ended = await Assert.ThrowsAsync<RpcException>(async () => await waiting);
        // Has to be read before busy is set, because that lets the holding call finish.
        var endedWhileHeld = !holding.IsCompleted;
        busy.Set();
        await holding;
        await stopping;

        Assert.Contains(ended.StatusCode, new[] { StatusCode.Unavailable, StatusCode.Internal });
        Assert.True(endedWhileHeld);
    }
}
