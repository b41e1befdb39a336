namespace Varnel.Ostrel;

using Grpc.Core;

/// <summary>The one way to the server. Calls run one after another.</summary>
public interface INetworkHandler
{
    /// <summary>The login at the present server; none until one is chosen.</summary>
    NetworkSession? Session { get; }

    string CurrentServerName { get; }
    bool IsReady { get; }

    /// <summary>A reply was lost, and the player stays. The server may have carried the call out, so what the client knows may be out of date.</summary>
    Observable<Unit> UnansweredObservable { get; }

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

    /// <summary>
    /// For a screen that holds unsaved work. Until the result is disposed a lost connection doesn't lead to the title,
    /// but ends its call like a refusal, so that the player can try again. A failed download gives nothing, and is reported too.
    /// </summary>
    IDisposable StayOnLostConnection();

    /// <summary>
    /// For a call that mustn't be made twice. Until the result is disposed a lost connection leads to the title after all, whatever
    /// screen lies below: another try would pay again. Only a call that has never left this device can be tried again.
    /// </summary>
    IDisposable LeaveOnLostConnection();

    void SendErrorLog(string log);
}
