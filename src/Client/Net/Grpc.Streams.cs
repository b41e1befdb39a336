/*
 * Offers blocking, client-streaming, server-streaming and duplex calls that hand their replies to
 * callbacks. Each passes its work to the RunAsync here, which wraps it for the generic RunAsync
 * that opens the channel and repeats a call. The streaming forms return without waiting for the
 * end. A repeat starts the call afresh, so callbacks can run again for the same request or reply.
 */
namespace Varnel.Ostrel.Net;

using global::Grpc.Core;

/// <summary>The forms that only developers' tests use.</summary>
partial class Grpc
{
    public void BlockingUnaryCall<TRes>(Func<CallInvoker, TRes> serverRpc, Action<TRes> callback) =>
        RunAsync(invoker =>
        {
            callback(serverRpc(invoker));
            return Task.CompletedTask;
        }).Forget();

    public void AsyncClientStreamingCall<TReq, TRes>(
        Func<CallInvoker, AsyncClientStreamingCall<TReq, TRes>> serverRpc,
        Func<IClientStreamWriter<TReq>, Task> reqCallback, Action<TRes> resCallback) =>
        RunAsync(async invoker =>
        {
            using var call = serverRpc(invoker);
            await reqCallback(call.RequestStream);
            // Ends the request stream before the reply is awaited; a server that reads to the end
            // answers only then.
            await call.RequestStream.CompleteAsync();
            resCallback(await call.ResponseAsync);
        }).Forget();

    public void AsyncServerStreamingCall<TRes>(Func<CallInvoker, AsyncServerStreamingCall<TRes>> serverRpc, Action<TRes> resCallback) =>
        RunAsync(async invoker =>
        {
            using var call = serverRpc(invoker);
            await DuplexResponse(call.ResponseStream, resCallback);
        }).Forget();

    public void AsyncDuplexStreamingCall<TReq, TRes>(
        Func<CallInvoker, AsyncDuplexStreamingCall<TReq, TRes>> serverRpc,
        Func<IClientStreamWriter<TReq>, Task> reqCallback, Action<TRes> resCallback) =>
        RunAsync(async invoker =>
        {
            using var call = serverRpc(invoker);
            // Both directions run at once, so replies are read while requests are still being
            // written.
            await Task.WhenAll(DuplexResponse(call.ResponseStream, resCallback), DuplexRequest(call.RequestStream, reqCallback));
        }).Forget();

    async Task RunAsync(Func<CallInvoker, Task> call) =>
        await RunAsync(async invoker =>
        {
            await Loop.Outside(call(invoker));
            // The value makes this lambda fit the generic RunAsync; without it the call would bind
            // to this very method and recurse without end.
            return true;
        });

    static async Task DuplexResponse<TRes>(IAsyncStreamReader<TRes> stream, Action<TRes> resCallback)
    {
        while (await stream.MoveNext(default)) resCallback(stream.Current);
    }

    static async Task DuplexRequest<TReq>(IClientStreamWriter<TReq> stream, Func<IClientStreamWriter<TReq>, Task> reqCallback)
    {
        await reqCallback(stream);
        await stream.CompleteAsync();
    }
}
