/*
 * Keeps the account's tokens usable at one server and runs signing up, signing in and linking.
 * These go through the handler's queue: SignUpAsync leads to SignInAsync and that to WakeupAsync,
 * each step only if the one before had a reply. ReissueToken runs inside the turn of another call,
 * so it uses SendAsync directly, as ReportAsync does. Tokens live in userAccount, where sign-in
 * and refresh replies write them and HasValidToken judges them. The Wakeup reply also sets the
 * server time, error reporting and the review flag.
 */
namespace Varnel.Ostrel;

using Grpc.Core;
using Varnel.Ostrel.Proto;

/// <summary>The player's login at one server: signing up and in, and tokens that stay valid.</summary>
public sealed class NetworkSession
{
    public const int AppId = 160005;

    readonly NetworkHandler handler;
    readonly Net.Grpc grpc;
    readonly Action<Metadata> recvHeader;
    readonly UserAccountModel userAccount;
    readonly TemporaryData temporaryData;
    readonly Signal<long> updateServerTime;

    internal NetworkSession(
        NetworkHandler handler, Net.Grpc grpc, Action<Metadata> recvHeader,
        UserAccountModel userAccount, TemporaryData temporaryData, Signal<long> updateServerTime)
    {
        this.handler = handler;
        this.grpc = grpc;
        this.recvHeader = recvHeader;
        this.userAccount = userAccount;
        this.temporaryData = temporaryData;
        this.updateServerTime = updateServerTime;
    }

    /// <summary>The server wants to hear of errors.</summary>
    public bool EnableErrorReport { get; private set; }

    internal bool IsReady => grpc.IsReady;
    internal CancellationToken Closed => grpc.Closed;

    /// <summary>Makes an account for this device and signs in. Like all of these, the task ends also when neither callback runs.</summary>
    public async Task SignUpAsync(Action? callback, Action<Exception>? errorCallback)
    {
        var request = new SignUpRequest
        {
            DeviceId = Device.Id,
            Lang = Q7Define.Language,
            Country = Q7Define.Location,
            AppId = AppId,
            ClientVersion = Device.Version,
        };
        // With Ignore an ordinary refusal gives no popup, so errorCallback is what tells the
        // caller. No token is asked for, as there is no account yet to get one with.
        var (reply, _) = await handler.CallAsync(
            invoker => new Account.AccountClient(invoker).NoAuthSignUpAsync(request),
            useConnecting: true, NetworkErrorNotifyRule.Ignore, useToken: false,
            reply =>
            {
                userAccount.ChangeAccount();
                userAccount.UpdateUserId(reply.Uid, reply.Mid, reply.Mycode, reply.EncMycode);
            },
            errorCallback);
        // The success callback has stored the new Uid by now, and SignInAsync reads it. Without a
        // reply CallAsync has already run errorCallback, unless the failure was settled.
        if (reply != null) await SignInAsync(callback, errorCallback);
    }

    /// <summary>Signs in with the account of this device.</summary>
    public Task SignInAsync(Action? callback, Action<Exception>? errorCallback) =>
        SignInAsync("", "", userAccount.Uid, callback, errorCallback);

    /// <summary>Takes over an account from another device.</summary>
    public Task SignInAsync(string loginId, string password, Action? callback, Action<Exception>? errorCallback) =>
        SignInAsync(loginId, password, "", callback, errorCallback);

    /// <summary>Gives the account a login for other devices.</summary>
    public Task LinkAsync(string loginId, string password, Action? callback, Action<Exception>? errorCallback) =>
        handler.CallAsync(
            invoker => new Account.AccountClient(invoker).LinkAccountAsync(new LinkRequest { LoginId = loginId, Password = password }),
            useConnecting: true, NetworkErrorNotifyRule.OpenTiming, useToken: true,
            reply =>
            {
                userAccount.UpdateUserId(reply.Uid, 0, "", "");
                callback?.Invoke();
            },
            errorCallback);

    /// <summary>
    /// Sends at once, without the queue, the token check or the popups, so the caller must hold a
    /// turn or be able to do without one.
    /// </summary>
    internal Task<TRes> SendAsync<TRes>(Func<CallInvoker, AsyncUnaryCall<TRes>> serverRpc) => grpc.AsyncUnaryCall(serverRpc, recvHeader);

    internal void Shutdown() => grpc.Shutdown();

    /// <summary>Makes sure of a valid token, within the turn of the call that needs it.</summary>
    internal async ValueTask ReissueToken()
    {
        // Both must be valid: with a good access token but an expired refresh token the player is
        // signed in afresh.
        if (HasValidToken(userAccount.AccessToken) && HasValidToken(userAccount.RefreshToken)) return;

        // A refresh renews only the access token. If the server refuses it as Unauthenticated, the
        // refresh token is wiped and the code falls through to a full sign-in; other failures go
        // to the call that needed the token.
        if (HasValidToken(userAccount.RefreshToken))
            try
            {
                var request = new RefreshTokenRequest { RefreshToken = userAccount.RefreshToken.Token };
                var reply = await SendAsync(invoker => new Account.AccountClient(invoker).NoAuthRefreshAccessTokenAsync(request));
                userAccount.UpdateAccessToken(reply.AccessToken, reply.AccessTokenExpireAt);
                return;
            }
            catch (RpcException error) when (error.StatusCode == StatusCode.Unauthenticated)
            {
                userAccount.UpdateRefreshToken("", 0);
            }

        // The tokens must be stored before Wakeup is sent, since its headers take the access token
        // from the account at sending. A VersionException from the second Take isn't caught here
        // and ends the waiting call as a client error.
        Take(await SendAsync(SignIn("", "", userAccount.Uid)));
        Take(await SendAsync(Wakeup));
    }

    /// <summary>The server doesn't accept it any more.</summary>
    internal void DropAccessToken() => userAccount.UpdateAccessToken("", 0);

    /// <summary>
    /// Goes past the queue: a report must neither hold up the player's calls nor cancel them, nor lead to reports of its own.
    /// </summary>
    internal async Task ReportAsync(string log)
    {
        // False until a Wakeup reply allows reports, so earlier ones are dropped.
        if (!EnableErrorReport) return;

        try
        {
            await SendAsync(invoker => new Report.ReportClient(invoker).ClientErrorReportAsync(new ClientErrorRequest { Message = log }));
        }
        catch (Exception error) when (error is RpcException or OperationCanceledException)
        {
            Log.Note($"The server didn't take a report ({error.Message}): {log}");
        }
    }

    /// <summary>
    /// An expiry of 0, as DropAccessToken sets, counts as no token, and a token that expires
    /// exactly now is no longer valid.
    /// </summary>
    static bool HasValidToken(UserToken token) =>
        token.Token != "" && token.ExpireAt > 0 && TimeUtility.ServerTimeToUtcDateTime(token.ExpireAt) > TimeUtility.CurrentUtc;

    async Task SignInAsync(string loginId, string password, string uid, Action? callback, Action<Exception>? errorCallback)
    {
        // SignIn gives the same lambda to each caller, so the duplicate check would take two quick
        // sign-ins for a second tap; refuseRepeated turns it off.
        var (reply, _) = await handler.CallAsync(
            SignIn(loginId, password, uid), useConnecting: true, NetworkErrorNotifyRule.Ignore, useToken: false,
            reply =>
            {
                // Only taking over brings a login id, and then the account is changed before the
                // reply's data is written to it.
                if (loginId != "") userAccount.ChangeAccount();
                Take(reply);
            },
            errorCallback, refuseRepeated: false);
        if (reply != null) await WakeupAsync(callback, errorCallback);
    }

    /// <summary>Tells the server of this device and learns whether this version may play.</summary>
    async Task WakeupAsync(Action? callback, Action<Exception>? errorCallback)
    {
        // An exception that left the callback would make RunAsync report a client error and lead
        // to the title. So the verdict is carried out of it and given to errorCallback afterwards.
        VersionException? verdict = null;
        var (reply, _) = await handler.CallAsync(
            Wakeup, useConnecting: true, NetworkErrorNotifyRule.Ignore, useToken: true,
            reply =>
            {
                try
                {
                    Take(reply);
                }
                catch (VersionException error)
                {
                    verdict = error;
                }
            },
            errorCallback, refuseRepeated: false);
        // The reply is set even when the version was refused, so the verdict is tested first.
        if (verdict != null) errorCallback?.Invoke(verdict);
        else if (reply != null) callback?.Invoke();
    }

    static Func<CallInvoker, AsyncUnaryCall<SignInReply>> SignIn(string loginId, string password, string uid) =>
        invoker => new Account.AccountClient(invoker).NoAuthSignInAsync(new SignInRequest
        {
            LoginId = loginId,
            Password = password,
            Uid = uid,
            AppId = AppId,
            Country = Q7Define.Location,
            DeviceId = Device.Id,
            ClientVersion = Device.Version,
        });

    static AsyncUnaryCall<WakeupReply> Wakeup(CallInvoker invoker) =>
        new Account.AccountClient(invoker).WakeupAsync(new WakeupRequest
        {
            AppId = AppId,
            Country = Q7Define.Location,
            DeviceId = Device.Id,
            ClientVersion = Device.Version,
            ClientOsVersion = Device.Os,
            ClientHardware = Device.Model,
            ClientCpu = Device.Processor,
            ClientMemorySize = $"{Device.Memory}MB",
        });

    void Take(SignInReply reply)
    {
        userAccount.UpdateUserId(reply.Uid, reply.Mid, reply.Mycode, reply.EncMycode);
        userAccount.UpdateAccessToken(reply.AccessToken, reply.AccessTokenExpireAt);
        userAccount.UpdateRefreshToken(reply.RefreshToken, reply.RefreshTokenExpireAt);
    }

    void Take(WakeupReply reply)
    {
        updateServerTime.Raise(reply.ServerTime);
        EnableErrorReport = reply.EnableErrorReport;
        userAccount.UpdateHelpdeskInfo(reply.HelpdeskInfo);
        // The time, the report switch and the helpdesk data are taken over before this check, so
        // they hold even if it throws; the review flag isn't written then.
        var verdict = new VersionChecker(reply.MinimumVersion, reply.CurrentVersion, reply.ReviewVersion).Check(Device.Version);
        temporaryData.Add(TemporaryKey.Review, verdict == VersionStatus.Review);
    }
}
