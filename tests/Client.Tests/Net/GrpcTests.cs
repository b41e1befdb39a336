/*
 * Tests the game's gRPC channel for repetition, headers and streams. The repetition test feeds
 * prepared answers into the channel and measures the phone's clock; the others talk to a real
 * server on the loopback address, which runs the two echo services. The channel works on the
 * phone's frames, so the tests start a call and then step the phone until its result is there.
 * xUnit creates the class anew for each case, so each has its own server.
 */
namespace Client.Tests.Net;

using System.Net;
using Engine;
using global::Grpc.Core;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.Extensions.DependencyInjection;
using Varnel.Ostrel.Proto;
using Channel = Varnel.Ostrel.Net.Grpc;

public sealed class GrpcTests : IDisposable
{
    readonly WebApplication server = StartServer();

    /// <summary>
    /// The system picks the port, so the address can only be read from the started server. The
    /// channel takes host and port without a scheme.
    /// </summary>
    string Address => new Uri(server.Urls.Single()).Authority;

    public void Dispose() => server.DisposeAsync().AsTask().Wait();

    /// <summary>
    /// Each failed try costs 1.5 seconds: one failure makes 1.5, four make 4 * 1.5 = 6. After the
    /// first try there are at most three more, hence 4 tries for 9 prepared failures.
    /// Unauthenticated is a clear answer and ends the call at once.
    /// </summary>
    [Theory]
    [InlineData(1, StatusCode.DeadlineExceeded, "ok", 2, 1.5)]
    [InlineData(9, StatusCode.Unknown, "Aborted MaxRetryCount Over : 3", 4, 6)]
    [InlineData(9, StatusCode.Unauthenticated, "Unauthenticated no", 1, 0)]
    public void Only_calls_without_a_clear_answer_are_repeated(int failures, StatusCode status, string expected, int tries, double seconds)
    {
        using var phone = Headless.Start();
        // Nobody has to listen at this address, because the call below ignores its invoker.
        var channel = new Channel("127.0.0.1:1", false, () => "");
        int tried = 0;
        string outcome = "";
        double began = Time.Real;

        CallAsync().Forget();
        phone.Until(() => outcome != "");

        Assert.Equal((expected, tries), (outcome, tried));
        // Waiting ends on whole frames, so two frames are allowed for each try and one for the
        // start: with 2 tries, 5 frames.
        Assert.Equal(seconds, Time.Real - began, tolerance: (2 * tries + 1) * Headless.Frame);

        async Task CallAsync()
        {
            try
            {
                // The channel runs this function anew for each try, which is why counting here
                // counts the tries.
                outcome = (await channel.AsyncUnaryCall(
                    _ => Answer(tried++ < failures
                        ? Task.FromException<HelloReply>(new RpcException(new Status(status, "no")))
                        : Task.FromResult(new HelloReply { Message = "ok" })),
                    _ => { })).Message;
            }
            catch (RpcException error)
            {
                outcome = $"{error.StatusCode} {error.Status.Detail}";
            }
        }
    }

    [Fact]
    public void Calls_carry_the_token_of_the_moment_and_an_id_of_their_own()
    {
        using var phone = Headless.Start();
        var token = "one";
        var channel = new Channel(Address, false, () => token);
        // Creating the channel doesn't connect it yet.
        Assert.False(channel.IsReady);

        // The 2000 letters make the second request large enough to be compressed, while the first
        // is sent plain.
        string[] first = Call(), second = Call(new string('a', 2000));
        token = "";
        var third = Call();

        // The fields are authorization, request id, encoding and the caller's own header. The last
        // one is empty although Call sets it, so metadata given to the client doesn't reach the
        // server.
        Assert.Equal(["Bearer one", "", ""], [first[0], first[2], first[3]]);
        // The token is read again for each call. Once it is empty the header is still sent, with
        // nothing behind the word Bearer.
        Assert.Equal(["Bearer one", "gzip", "Bearer"], [second[0], second[2], third[0].TrimEnd()]);
        Assert.Equal(3, new[] { first[1], second[1], third[1] }.Select(Guid.Parse).Distinct().Count());
        channel.Shutdown();

        string[] Call(string name = "")
        {
            string? notice = null;
            var call = channel.AsyncUnaryCall(
                invoker =>
                    new Greeter.GreeterClient(invoker).SayHelloAsync(new HelloRequest { Name = name }, new Metadata { { "own", "1" } }),
                headers => notice = headers.GetValue("q7-notice"));
            Assert.True(phone.Until(() => call.IsCompleted));
            // The callback must have got the response headers by the time the call completes.
            Assert.Equal("true", notice);
            return call.Result.Message.Split('|');
        }
    }

    [Fact]
    public void Streams_go_both_ways()
    {
        using var phone = Headless.Start();
        var channel = new Channel(Address, false, () => "");
        List<string> replies = [];

        channel.AsyncDuplexStreamingCall(
            invoker => new BidirectionalStreamTest.BidirectionalStreamTestClient(invoker).SayHello(),
            async requests =>
            {
                foreach (var name in (string[])["a", "b"]) await requests.WriteAsync(new HelloRequest { Name = name });
            },
            reply => replies.Add(reply.Message));
        phone.Until(() => replies.Count == 2);

        Assert.Equal(["a", "b"], replies);
        channel.Shutdown();
    }

    /// <summary>
    /// Wraps a prepared reply as a finished call. If the task has failed, awaiting the call throws
    /// its exception, just as a refused call would.
    /// </summary>
    static AsyncUnaryCall<HelloReply> Answer(Task<HelloReply> reply) =>
        new(reply, Task.FromResult(new Metadata()), () => Status.DefaultSuccess, () => [], () => { });

    static WebApplication StartServer()
    {
        var builder = WebApplication.CreateSlimBuilder();
        builder.WebHost.ConfigureKestrel(
            kestrel => kestrel.Listen(IPAddress.Loopback, 0, listen => listen.Protocols = HttpProtocols.Http2));
        builder.Services.AddGrpc();
        var server = builder.Build();
        server.MapGrpcService<EchoService>();
        server.MapGrpcService<EchoStreamService>();
        server.StartAsync().Wait();
        return server;
    }
}
