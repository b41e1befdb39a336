namespace Varnel.Ostrel;

using Grpc.Core;

/// <summary>The one way to the server. Calls run one after another.</summary>
public interface INetworkHandler
{
    /// <summary>The login at the present server; none until one is chosen.</summary>
    NetworkSession? Session { get; }

    string CurrentServerName { get; }
    bool IsReady { get; }

    Task<MaintenanceStatus> CheckMaintenanceAsync();

    /// <summary>Never fails: a failure is in the result, and the player has been told as the rule says.</summary>
    Task<NetworkTaskResult<TRes>> AsyncUnaryCallTask<TRes>(
        Func<CallInvoker, AsyncUnaryCall<TRes>> serverRpc, bool useConnecting, NetworkErrorNotifyRule notifyRule) where TRes : class;

    /// <summary>Each subscription makes one call and gets one reply. A failed call ends the stream with its error.</summary>
    Observable<TRes> AsyncUnaryCallObservable<TRes>(
        Func<CallInvoker, AsyncUnaryCall<TRes>> serverRpc, bool useConnecting, NetworkErrorNotifyRule notifyRule) where TRes : class;

    /// <summary>Neither callback runs when the player is led to the title.</summary>
    void AsyncUnaryCall<TRes>(
        Func<CallInvoker, AsyncUnaryCall<TRes>> serverRpc, Action<TRes>? callback, Action<GrpcClientException>? errorCallback,
        bool useConnecting, NetworkErrorNotifyRule notifyRule) where TRes : class;

    void SendErrorLog(string log);
}
