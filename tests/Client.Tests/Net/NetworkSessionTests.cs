namespace Client.Tests.Net;

using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Proto;

public sealed class NetworkSessionTests : IDisposable
{
    readonly Online online = new();

    public void Dispose()
    {
        Assert.Equal(0, online.Connecting.Open);
        online.Dispose();
    }

    [Fact]
    public void A_new_player_is_signed_up_in_and_woken_and_is_known_after_a_restart()
    {
        int done = 0;
        online.Await(online.Session.SignUpAsync(() => done++, error => Assert.Fail(error.ToString())));

        Assert.Equal(("NoAuthSignUp NoAuthSignIn Wakeup", 1), (online.Calls, done));
        using var stored = new UserPrefs("password");
        Assert.Equal(online.Account.Uid, stored.GetString(LocalSaveKey.Uid));
        Assert.Equal(online.Account.AccessToken, new(stored.GetString(LocalSaveKey.AccessToken), stored.GetLong(LocalSaveKey.AccessTokenExpireAt)));
        Assert.False(online.TemporaryData.Get(TemporaryKey.Review, true));
    }

    [Fact]
    public void A_token_that_expires_between_two_calls_is_renewed_first()
    {
        online.Join();
        online.Await(AskLoginAsync());
        var refreshToken = online.Account.RefreshToken;

        PassTime(TimeSpan.FromHours(2));
        var result = online.Await(AskLoginAsync());

        Assert.NotNull(result.Result);
        Assert.Equal("GetAccount NoAuthRefreshAccessToken GetAccount", online.Calls);
        Assert.Equal(refreshToken, online.Account.RefreshToken);
    }

    [Fact]
    public void A_token_that_only_the_server_has_forgotten_is_renewed_and_the_call_repeated()
    {
        online.Join();
        online.StopServer();
        online.StartServer();
        var began = Time.Real;

        var result = online.Await(AskLoginAsync());

        Assert.NotNull(result.Result);
        Assert.Equal("GetAccount NoAuthRefreshAccessToken GetAccount", online.Calls);
        Assert.Equal(2, Time.Real - began, 0.2);
    }

    [Fact]
    public void When_the_refresh_itself_is_refused_the_player_is_signed_in_anew()
    {
        online.Join();
        online.Account.UpdateRefreshToken("of another device", online.Account.RefreshToken.ExpireAt);
        PassTime(TimeSpan.FromHours(2));

        var result = online.Await(AskLoginAsync());

        Assert.NotNull(result.Result);
        Assert.Equal("NoAuthRefreshAccessToken NoAuthSignIn Wakeup GetAccount", online.Calls);
    }

    [Fact]
    public void An_account_that_is_gone_leads_to_the_title_and_ends_the_call()
    {
        online.Join();
        online.Await(online.Network.AsyncUnaryCallTask(
            invoker => new Account.AccountClient(invoker).WithdrawAsync(new WithdrawRequest()), false, NetworkErrorNotifyRule.Ignore));

        var result = online.Await(AskLoginAsync());

        Assert.Equal("AccountNotAbleToLogin", result.Error?.StatusMessage);
        Assert.Equal("Withdraw GetAccount NoAuthRefreshAccessToken NoAuthSignIn", online.Calls);
        var popup = Assert.Single(online.Popups);
        Assert.Equal((true, true), (popup.ReturnTitle, popup.ShouldActiveLogin));
    }

    [Fact]
    public void An_account_is_taken_over_with_its_login()
    {
        online.Join();
        var uid = online.Account.Uid;
        online.Await(online.Session.LinkAsync("nesta-1", "secret-1", null, null));
        online.Join();
        Assert.NotEqual(uid, online.Account.Uid);

        Exception? refusal = null;
        online.Await(online.Session.SignInAsync("nesta-1", "secret-2", null, error => refusal = error));
        Assert.Equal("AccountInvalidLoginIDorPassword", Assert.IsType<GrpcClientException>(refusal).StatusMessage);

        online.Await(online.Session.SignInAsync("nesta-1", "secret-1", null, null));
        Assert.Equal(uid, online.Account.Uid);
        Assert.Empty(online.Popups);
    }

    [Fact]
    public void A_version_that_may_not_play_is_told_so()
    {
        Device.Version = "0.0.0";
        online.Join();
        Assert.True(online.TemporaryData.Get<bool>(TemporaryKey.Review));

        Device.Version = "100.0.0";
        Exception? verdict = null;
        online.Await(online.Session.SignInAsync(() => Assert.Fail("It may play"), error => verdict = error));

        Assert.Equal(VersionStatus.UpperLimit, Assert.IsType<VersionException>(verdict).Status);
    }

    Task<NetworkTaskResult<LoginIdReply>> AskLoginAsync() => online.Network.AsyncUnaryCallTask(
        invoker => new Account.AccountClient(invoker).GetAccountAsync(new Empty()), true, NetworkErrorNotifyRule.OpenTiming);

    void PassTime(TimeSpan span)
    {
        online.Phone.Run(0.5);
        online.Clock.Ahead += span;
        TimeUtility.UpdateServerTime(online.Clock.GetUtcNow().ToUnixTimeMilliseconds());
    }
}
