/*
 * Carries a server call from the caller to its reply or error. The forms of a call end in
 * CallAsync, which runs RunAsync and then the error callback if the result isn't settled. RunAsync
 * makes sure of a network, joins the queue, has SendAsync wait for the turn and send, then leaves
 * the queue and hands on the reply; failures go to HandleErrorAsync. CreateSession must come
 * before the first call, since SendAsync throws without a Session. CancelCalls marks calls as
 * cancelled, which RunAsync checks after a reply and after an exception.
 */
namespace Varnel.Ostrel;

using Google.Protobuf;
using Grpc.Core;
using Varnel.Ostrel.Net;

/// <summary>Runs server calls one after another. Each ends, with its reply or with an error, whatever becomes of the server.</summary>
public sealed partial class NetworkHandler(ILoadingLayerHandler loadingLayer, Action<Metadata> recvHeader) : INetworkHandler, IDisposable
{
    const int MaxReissueCount = 3;
    const int MaintenanceTimeout = 10;

    /// <summary>
    /// Counts the open permits, so that overlapping ones don't end each other. It is static because
    /// NetworkCalls takes a permit without a handler instance.
    /// </summary>
    static int repeatsAllowed;

    readonly RequestQueue requests = new();
    readonly Signal<long> updateServerTime = new();
    string maintenanceUrl = "";

    public NetworkSession? Session { get; private set; }
    public string CurrentServerName { get; private set; } = "";
    public bool IsReady => Session is { IsReady: true };

    /// <summary>Server times in Unix milliseconds.</summary>
    public Observable<long> UpdateServerTimeObservable => updateServerTime;

    /// <summary>Lets one call site call again and again until the result is disposed.</summary>
    public static IDisposable NotCheckDuplicateTemporarily()
    {
        repeatsAllowed++;
        return Disposable.Create(static () => repeatsAllowed--);
    }

    /// <summary>Begins with another server. Calls to the former one end as cancelled.</summary>
    public void CreateSession(ExternalServerDefine.Server server, UserAccountModel account, TemporaryData temporaryData)
    {
        Dispose();
        Device.Server = $"http://{server.ApiServer}";
        CurrentServerName = server.Name;
        maintenanceUrl = server.MaintenanceUrl;
        // The token goes in as a function, since ReissueToken replaces it during the session; a
        // string would stay the one of this moment.
        var grpc = new Net.Grpc(server.ApiServer, server.UseSecure, () => account.AccessToken.Token);
        Session = new NetworkSession(this, grpc, recvHeader, account, temporaryData, updateServerTime);
    }

    public void Dispose()
    {
        // Calls are cancelled before the shutdown, so that RunAsync takes the errors it causes for
        // cancellations and shows no popup.
        CancelCalls();
        Session?.Shutdown();
    }

    /// <summary>All calls made so far end as cancelled, whatever the server answers.</summary>
    public void CancelCalls() => requests.Reset();

    public async Task<MaintenanceStatus> CheckMaintenanceAsync()
    {
        if (maintenanceUrl == "") return MaintenanceStatus.None;

        using var indicator = await loadingLayer.HoldLoadingAsync();
        using var request = new WebRequest(maintenanceUrl) { Timeout = MaintenanceTimeout };
        await request.SendAsync();
        // A page answering 200 gives Valid, one answering 404 gives None, and a failed connection
        // gives Error.
        return request switch
        {
            { Status: >= 200 and < 300 } => MaintenanceStatus.Valid,
            { Failure: Failure.Connection } => MaintenanceStatus.Error,
            _ => MaintenanceStatus.None,
        };
    }

    public Task<NetworkTaskResult<TRes>> AsyncUnaryCallTask<TRes>(
        Func<CallInvoker, AsyncUnaryCall<TRes>> serverRpc, bool useConnecting, NetworkErrorNotifyRule notifyRule) where TRes : class =>
        CallAsync(serverRpc, useConnecting, notifyRule, useToken: true);

    public Observable<TRes> AsyncUnaryCallObservable<TRes>(
        Func<CallInvoker, AsyncUnaryCall<TRes>> serverRpc, bool useConnecting, NetworkErrorNotifyRule notifyRule) where TRes : class =>
        Observable.Create<TRes>(async (observer, _) =>
        {
            // Runs on subscription, so repeats are judged by the permits open then, not when the
            // observable was made.
            var (reply, error) = await CallAsync(serverRpc, useConnecting, notifyRule, useToken: true);
            if (reply != null) observer.OnNext(reply);
            observer.OnCompleted(error == null ? Result.Success : Result.Failure(error));
        });

    public void AsyncUnaryCall<TRes>(
        Func<CallInvoker, AsyncUnaryCall<TRes>> serverRpc, Action<TRes>? callback, Action<GrpcClientException>? errorCallback,
        bool useConnecting, NetworkErrorNotifyRule notifyRule) where TRes : class =>
        CallAsync(serverRpc, useConnecting, notifyRule, useToken: true, callback, errorCallback).Forget();

    /// <summary>A call that needs no login. The task ends with it, also when neither callback runs.</summary>
    public Task AsyncNoAuthUnaryCall<TRes>(
        Func<CallInvoker, AsyncUnaryCall<TRes>> serverRpc, Action<TRes>? callback, Action<GrpcClientException>? errorCallback,
        bool useConnecting, NetworkErrorNotifyRule notifyRule) where TRes : class =>
        CallAsync(serverRpc, useConnecting, notifyRule, useToken: false, callback, errorCallback);

    internal async Task<NetworkTaskResult<TRes>> CallAsync<TRes>(
        Func<CallInvoker, AsyncUnaryCall<TRes>> serverRpc, bool useConnecting, NetworkErrorNotifyRule notifyRule, bool useToken,
        Action<TRes>? callback = null, Action<GrpcClientException>? errorCallback = null, bool refuseRepeated = true) where TRes : class
    {
        // The permits are counted before the first await, so a permit may be disposed as soon as
        // this method has returned its task.
        var result = await RunAsync(serverRpc, useConnecting, notifyRule, useToken, callback, refuseRepeated && repeatsAllowed == 0);
        // A dropped second tap isn't settled, so it reaches the callback with status -1. The
        // callback runs outside RunAsync's try, so what it throws ends up in the returned task.
        if (result is { Error: { } error, Settled: false }) errorCallback?.Invoke(error);
        return result;
    }

    async Task<NetworkTaskResult<TRes>> RunAsync<TRes>(
        Func<CallInvoker, AsyncUnaryCall<TRes>> serverRpc, bool useConnecting, NetworkErrorNotifyRule notifyRule, bool useToken,
        Action<TRes>? callback, bool refuseRepeated) where TRes : class
    {
        // While Stays holds, the call goes out even without a network and fails as a lost
        // connection, which leaves the player on the screen. Otherwise the player is asked until
        // the network is back; from then on even a quiet call shows the indicator and its errors.
        while (!Stays && !IsReachable())
        {
            // Settled keeps the error callback from running when the player leaves, or when nobody
            // listens for popups.
            if (!await AskAsync(Offline)) return Cancelled<TRes>() with { Settled = true };
            useConnecting = true;
            notifyRule = NetworkErrorNotifyRule.OpenTiming;
        }

        // Method is the same for each run of one lambda, whatever values it captured, so it
        // identifies the call site.
        if (requests.Join(serverRpc.Method, refuseRepeated) is not { } request) return Cancelled<TRes>();

        try
        {
            var reply = await SendAsync(request, serverRpc, useConnecting, useToken);
            // Leaves before the callback runs, so that calls made in it don't stand behind this
            // one.
            requests.Leave(request);
            // A reply can still arrive after CancelCalls; it is then discarded without a callback.
            if (request.Cancelled) return Cancelled<TRes>();

            Relation.Learn((IMessage)reply);
            callback?.Invoke(reply);
            return new(reply, null);
        }
        catch (Exception) when (request.Cancelled || !Loop.IsRunning)
        {
            requests.Leave(request);
            return Cancelled<TRes>();
        }
        catch (Exception error)
        {
            // The player needn't hear of such a refusal, so what was asked for since must not be dropped with it.
            var isUnnoticed = notifyRule == NetworkErrorNotifyRule.Ignore
                && error is RpcException { StatusCode: StatusCode.FailedPrecondition };
            if (isUnnoticed) requests.Leave(request);
            else requests.Fail(request);
            // The queue has been dealt with before this, since under CloseTiming the await lasts
            // until the player answers.
            return await HandleErrorAsync<TRes>(error, notifyRule);
        }
    }

    /// <summary>Sends the call when its turn has come, again with a new token if the server refuses the one it got.</summary>
    async Task<TRes> SendAsync<TRes>(
        Request request, Func<CallInvoker, AsyncUnaryCall<TRes>> serverRpc, bool useConnecting, bool useToken)
    {
        if (!await requests.EnterAsync(request)) throw new OperationCanceledException();

        var indicator = useConnecting ? await loadingLayer.HoldLoadingAsync() : null;
        try
        {
            var session = Session ?? throw new InvalidOperationException("No server was chosen");
            // The filter lets three refusals pass: the call is tried up to four times, with pauses
            // of 2, 4 and 6 seconds, and a fourth refusal goes to RunAsync. The session was taken
            // once, so the attempts stay with one server.
            for (var refusals = 0; ; refusals++)
            {
                try
                {
                    if (useToken) await session.ReissueToken();
                    return await session.SendAsync(serverRpc);
                }
                catch (RpcException error) when (error.StatusCode == StatusCode.Unauthenticated && refusals < MaxReissueCount)
                {
                    session.DropAccessToken();
                }
                useToken = true;
                indicator ??= await loadingLayer.HoldLoadingAsync();
                await Wait.RealSeconds(2 * (refusals + 1), session.Closed);
            }
        }
        finally
        {
            indicator?.Dispose();
        }
    }

    static NetworkTaskResult<TRes> Cancelled<TRes>() where TRes : class => new(null, new GrpcClientException());
}
