/*
 * Turns an exception from a server call into the result its caller gets, the popup the player sees
 * and the report the server receives. RunAsync calls HandleErrorAsync, which reads the server's
 * detail, picks a reaction by message code and marks the result settled where the error callback
 * mustn't run. The counters stayers and leavers decide whether a lost connection leads to the
 * title. Reports gather in grpcErrorList until the network can be reached.
 */
namespace Varnel.Ostrel;

using System.Globalization;
using Grpc.Core;

/// <summary>What the player and the server learn of a failed call.</summary>
partial class NetworkHandler
{
    const int OrdinaryRefusal = 400;

    /// <summary>What a player who stays reads of a lost connection.</summary>
    internal const string TryAgain = "通信エラーが発生しました\nもう一度お試しください";

    static readonly ErrorPopupParam Offline = new() { Select = true, Title = "エラー", Message = "通信環境を確認してください", ReturnTitle = true };

    readonly Signal<ErrorPopupParam> errors = new();
    readonly Signal<Unit> forceUpdate = new();

    readonly Signal<Unit> unanswered = new();

    /// <summary>How many screens stay when the connection is lost, and how many calls under way mustn't be made twice.</summary>
    int stayers, leavers;

    /// <summary>Reports made while the network was away.</summary>
    readonly List<string> grpcErrorList = [];

    public Observable<ErrorPopupParam> ErrorPopupObservable => errors;
    public Observable<Unit> ForceUpdatePopupObservable => forceUpdate;
    public Observable<Unit> UnansweredObservable => unanswered;

    internal Func<bool> IsReachable { get; set; } = () => Device.Reachable;

    /// <summary>
    /// One leaver outweighs any number of stayers: with stayers 2 and leavers 1 this is false, and
    /// it turns true once the leaver is disposed.
    /// </summary>
    internal bool Stays => stayers > 0 && leavers == 0;

    public IDisposable StayOnLostConnection()
    {
        stayers++;
        return Disposable.Create(() => stayers--);
    }

    public IDisposable LeaveOnLostConnection()
    {
        leavers++;
        return Disposable.Create(() => leavers--);
    }

    public void SendErrorLog(string log) => Session?.ReportAsync(log).Forget();

    async Task<NetworkTaskResult<TRes>> HandleErrorAsync<TRes>(Exception error, NetworkErrorNotifyRule notifyRule) where TRes : class
    {
        // Whatever isn't an RpcException arose on this side, for instance in the success callback,
        // which runs inside RunAsync's try.
        if (error is not RpcException failure) return Failed(HandleClientError(error), settled: true);

        var known = GrpcClientException.Of(failure);
        // The code compared here comes from the server's detail. If that can't be read it is the
        // gRPC status, such as 14 for Unavailable, so the failure is reported.
        if (known.StatusCode != OrdinaryRefusal && known.StatusMessage is not ("NeedMinClientVersion" or "AccountNotAbleToLogin"))
            Report(failure, (int)failure.StatusCode);

        var popup = new ErrorPopupParam { Message = known.Message };
        switch (known.StatusMessage)
        {
            // With stayers 1 and leavers 1 Stays is false, so only a call that never found a
            // connection gets here, and others fall to the next case. The break leads on to the
            // notify rule, so under Ignore no popup appears.
            case GrpcClientException.Unreadable or "system_err" when Stays || stayers > 0 && WasNeverSent(failure):
                unanswered.Raise(Unit.Default);
                known = new(new GrpcClientException.Param
                {
                    statusCode = known.StatusCode,
                    messageCode = known.StatusMessage,
                    message = $"{TryAgain}\n[{known.StatusCode}]",
                });
                popup = new() { Title = "通信エラー", Message = known.Message };
                break;
            case GrpcClientException.Unreadable or "system_err":
                errors.Raise(ConnectionLost($"タイトルに戻ります\n[{known.StatusCode}]"));
                return Failed(known, settled: true);
            case "NeedMinClientVersion":
                forceUpdate.Raise(Unit.Default);
                return Failed(known, settled: true);
            case "AccountNotAbleToLogin":
                errors.Raise(popup with { ReturnTitle = true, ShouldActiveLogin = true });
                return Failed(known, settled: true);
            // Raised whatever the notify rule says, and not settled, so the error callback still
            // runs.
            case "ConcurrentRPCCallMaxCountLimit":
                errors.Raise(popup);
                return Failed(known);
        }

        if (notifyRule == NetworkErrorNotifyRule.OpenTiming) errors.Raise(popup);
        // The answer is ignored: closing and leaving both let the caller go on.
        if (notifyRule == NetworkErrorNotifyRule.CloseTiming) await AskAsync(popup);
        return Failed(known, shown: notifyRule != NetworkErrorNotifyRule.Ignore);

        static NetworkTaskResult<TRes> Failed(GrpcClientException error, bool settled = false, bool shown = true)
        {
            error.IsShown = shown;
            return new(null, error) { Settled = settled };
        }
    }

    /// <summary>There was no connection to begin with, so even a payment can be made again.</summary>
    static bool WasNeverSent(RpcException failure) =>
        failure.Status.DebugException is HttpRequestException { HttpRequestError: HttpRequestError.ConnectionError };

    /// <summary>A call that threw on this side sends the player back to the title.</summary>
    GrpcClientException HandleClientError(Exception error)
    {
        Log.Error(error.ToString());
        errors.Raise(ConnectionLost($"タイトルに戻ります。\n[{error.HResult}]"));
        Report(error, error.HResult);
        var param = new GrpcClientException.Param { statusCode = error.HResult, messageCode = "client_err", message = error.Message };
        return new(param);
    }

    static ErrorPopupParam ConnectionLost(string consequence) =>
        new() { Title = "通信エラー", Message = $"通信エラーが発生しました\n{consequence}", ReturnTitle = true };

    /// <summary>Waits until the player goes on; false if the player doesn't.</summary>
    async Task<bool> AskAsync(ErrorPopupParam popup)
    {
        // Without a listener nobody would complete the answer, and the call would wait for ever.
        if (!errors.Heard) return false;

        var answer = new TaskCompletionSource<bool>();
        errors.Raise(popup with { OnClose = () => answer.TrySetResult(true), OnLeave = () => answer.TrySetResult(false) });
        return await answer.Task;
    }

    void Report(Exception error, int code)
    {
        // Without a valid time the report is dropped, not kept for later.
        if (!TimeUtility.IsValid) return;

        var time = TimeUtility.CurrentUtc.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);
        grpcErrorList.Add(
            $"dateTime = {time}, code = {code}, message = {error.Message}, source = {error.Source}, stackTrace = {error.StackTrace}");
        // If the network is away the entry stays in the list, and the next report made with a
        // network sends them together.
        if (!IsReachable()) return;

        SendErrorLog(string.Join(" | ", grpcErrorList));
        grpcErrorList.Clear();
    }
}
