/*
 * Implements the network layer for model tests on top of a given CallInvoker. AsyncUnaryCallTask
 * does the real work: a reply is returned with a null error, and an RpcException is returned
 * inside the result instead of being thrown. The other forms of call throw NotSupportedException,
 * so a test that comes to need one fails visibly.
 */
namespace Client.Tests.Master;

using Engine;
using Grpc.Core;
using R3;
using Varnel.Ostrel;

/// <summary>Makes each call at once, counts it and hands on the checksum that comes with its reply.</summary>
sealed class DirectNetwork(CallInvoker invoker) : INetworkHandler
{
    public NetworkSession? Session => null;
    /// <summary>
    /// Counts attempts, failed ones included, as it rises before the request is made. A test may
    /// set it back.
    /// </summary>
    public int Calls { get; set; }

    public Action<string> ChecksumHeard { get; set; } = _ => { };

    public string CurrentServerName => "";
    public bool IsReady => true;

    public async Task<NetworkTaskResult<TRes>> AsyncUnaryCallTask<TRes>(
        Func<CallInvoker, AsyncUnaryCall<TRes>> serverRpc, bool useConnecting, NetworkErrorNotifyRule notifyRule) where TRes : class
    {
        Calls++;
        // Held until the method ends, on failure too; the call, declared after it, is disposed
        // first.
        using var away = Loop.Away();
        using var call = serverRpc(invoker);
        try
        {
            var reply = await call.ResponseAsync;
            // The checksum is handed on before the reply is returned, so the caller continues with
            // it already known. A reply without the header leaves it as it was.
            if ((await call.ResponseHeadersAsync).GetValue("q7-master-checksum") is { } checksum) ChecksumHeard(checksum);
            return new(reply, null);
        }
        catch (RpcException error)
        {
            // Of the gRPC status the detail text alone is kept. Exceptions of other types pass
            // through to the caller.
            return new(null, new GrpcClientException(new GrpcClientException.Param { message = error.Status.Detail }));
        }
    }

    public Task<MaintenanceStatus> CheckMaintenanceAsync() => throw new NotSupportedException();

    public Observable<TRes> AsyncUnaryCallObservable<TRes>(
        Func<CallInvoker, AsyncUnaryCall<TRes>> serverRpc, bool useConnecting, NetworkErrorNotifyRule notifyRule) where TRes : class =>
        throw new NotSupportedException();

    public void AsyncUnaryCall<TRes>(
        Func<CallInvoker, AsyncUnaryCall<TRes>> serverRpc, Action<TRes>? callback, Action<GrpcClientException>? errorCallback,
        bool useConnecting, NetworkErrorNotifyRule notifyRule) where TRes : class => throw new NotSupportedException();

    public void SendErrorLog(string log) => throw new NotSupportedException();
}
