namespace Varnel.Ostrel.Net;

using global::Grpc.Core;
using global::Grpc.Core.Interceptors;
using global::Grpc.Net.Client;

/// <summary>The channel to one server. A call that ends without a clear answer is repeated a few times.</summary>
sealed partial class Grpc(string apiAddress, bool isSecure, Func<string> accessToken)
{
    const int MaxRetryCount = 3;
    const int RetryIntervalMilli = 1500;

    /// <summary>
    /// Seconds for which a unary call waits for its answer. They are those that the loop has played, so that neither sleep, nor a
    /// debugger, nor a slow machine uses them up.
    /// </summary>
    const double Deadline = 60;

    /// <summary>Bytes of a reply that the server may send before it waits for a window update. The library allows no more.</summary>
    const int ReplyWindow = 16 << 20;

    readonly CancellationTokenSource closed = new();
    readonly Q7Interceptor interceptor = new(accessToken);
    GrpcChannel? channel;
    CallInvoker? interceptedChannel;

    /// <summary>How long a silent connection counts as alive, and how long it may take to prove that.</summary>
    public static TimeSpan Patience { get; set; } = TimeSpan.FromSeconds(15);

    public string ApiAddress => apiAddress;
    public bool IsSecure => isSecure;

    /// <summary>Whether calls have begun and may go on.</summary>
    public bool IsReady => channel != null && !closed.IsCancellationRequested;

    /// <summary>Fires when the channel is shut down.</summary>
    public CancellationToken Closed => closed.Token;

    /// <summary>Ends the calls that run, for good.</summary>
    public void Shutdown()
    {
        closed.Cancel();
        channel?.Dispose();
    }

    public Task<TRes> AsyncUnaryCall<TRes>(Func<CallInvoker, AsyncUnaryCall<TRes>> serverRpc, Action<Metadata> recvHeader) =>
        RunAsync(async invoker =>
        {
            using var call = serverRpc(invoker);
            EndLateAsync(call).Forget();
            var reply = await Loop.Outside(call.ResponseAsync, interceptor.LastCall);
            Closed.ThrowIfCancellationRequested();
            if (await call.ResponseHeadersAsync is { Count: > 0 } headers) recvHeader(headers);
            return reply;
        });

    /// <summary>
    /// For a server that lives but never answers. The library's own deadline won't do: its status is one after which a call is repeated,
    /// and this one may have been carried out.
    /// </summary>
    static async Task EndLateAsync<TRes>(AsyncUnaryCall<TRes> call)
    {
        var end = Time.Now + Deadline;
        await Wait.Until(() => call.ResponseAsync.IsCompleted || Time.Now >= end);
        if (!call.ResponseAsync.IsCompleted) call.Dispose();
    }

    async Task<T> RunAsync<T>(Func<CallInvoker, Task<T>> call)
    {
        for (var count = 0; count <= MaxRetryCount; count++)
            try
            {
                return await call(OpenChannel());
            }
            catch (RpcException error) when (error.StatusCode is StatusCode.DeadlineExceeded or StatusCode.Unknown)
            {
                await Wait.RealSeconds(RetryIntervalMilli / 1000.0, Closed);
            }
        throw new RpcException(new Status(StatusCode.Aborted, $"MaxRetryCount Over : {MaxRetryCount}"));
    }

    CallInvoker OpenChannel()
    {
        Closed.ThrowIfCancellationRequested();
        if (interceptedChannel != null) return interceptedChannel;

        var address = new Uri($"{(isSecure ? "https" : "http")}://{apiAddress}");
        var handler = new SocketsHttpHandler
        {
            // A proxy set for the player's browser can't reach a server on this machine.
            UseProxy = !address.IsLoopback,
            // A connection that is gone is noticed long before a call's deadline.
            ConnectTimeout = Patience,
            KeepAlivePingPolicy = HttpKeepAlivePingPolicy.WithActiveRequests,
            KeepAlivePingDelay = Patience,
            KeepAlivePingTimeout = Patience,
            // Kestrel can lose the call after a reply that had to wait for a window update: one that takes effect just as the reply
            // ends leaves the stream marked as scheduled, and the next call reuses that stream. So no reply may have to wait.
            InitialHttp2StreamWindowSize = ReplyWindow,
        };
        channel = GrpcChannel.ForAddress(address, new()
        {
            // The library's own client notices only after seconds that a server is back.
            HttpClient = new HttpClient(handler) { Timeout = Timeout.InfiniteTimeSpan },
            DisposeHttpClient = true,
            MaxReceiveMessageSize = null,
        });
        return interceptedChannel = channel.Intercept(interceptor);
    }
}
