namespace Varnel.Ostrel.Net;

using global::Grpc.Core;
using global::Grpc.Core.Interceptors;
using global::Grpc.Net.Client;

/// <summary>The channel to one server. A call that ends without a clear answer is repeated a few times.</summary>
sealed partial class Grpc(string apiAddress, bool isSecure, string accessToken)
{
    const int MaxRetryCount = 3;
    const int RetryIntervalMilli = 1500;

    readonly Q7Interceptor interceptor = new() { AccessToken = accessToken };
    GrpcChannel? channel;
    CallInvoker? interceptedChannel;

    public string ApiAddress => apiAddress;
    public bool IsSecure => isSecure;

    /// <summary>Whether calls have begun and may go on.</summary>
    public bool IsReady => channel != null;

    public void UpdateAccessToken(string token) => interceptor.AccessToken = token;

    public void Shutdown()
    {
        channel?.Dispose();
        channel = null;
    }

    public void AsyncUnaryCall<TRes>(
        Func<CallInvoker, AsyncUnaryCall<TRes>> serverRpc, Action<TRes, Metadata> callback, Action<Exception> errorCallback) =>
        RunAsync(async invoker =>
        {
            using var call = serverRpc(invoker);
            callback(await call.ResponseAsync, await call.ResponseHeadersAsync);
        }, errorCallback).Forget();

    async Task RunAsync(Func<CallInvoker, Task> call, Action<Exception>? errorCallback = null)
    {
        try
        {
            for (var count = 0; count <= MaxRetryCount; count++)
                try
                {
                    using var _ = Loop.Away();
                    await call(OpenChannel());
                    return;
                }
                catch (RpcException error) when (error.StatusCode is StatusCode.DeadlineExceeded or StatusCode.Unknown)
                {
                    await Wait.RealSeconds(RetryIntervalMilli / 1000.0);
                }
            throw new RpcException(new Status(StatusCode.Aborted, $"MaxRetryCount Over : {MaxRetryCount}"));
        }
        catch (Exception error) when (errorCallback != null)
        {
            errorCallback(error);
        }
    }

    CallInvoker OpenChannel()
    {
        if (channel != null) return interceptedChannel!;

        var address = new Uri($"{(isSecure ? "https" : "http")}://{apiAddress}");
        // A proxy set for the player's browser can't reach a server on this machine.
        var handler = new SocketsHttpHandler { UseProxy = !address.IsLoopback };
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
