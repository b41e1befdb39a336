/*
 * Plays a client session against a local server and checks which calls reach that server, and in
 * what order, when tokens expire, the server restarts, or accounts are withdrawn, linked and
 * exchanged. Each test builds its own Online and disturbs one thing, mostly after Join has given
 * it a signed-in player and an empty call log. It then awaits the next call while the phone's
 * frames are stepped. Reading online.Calls also empties the log, so a stretch of calls can be
 * checked only once.
 */
namespace Client.Tests.Net;

using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Settings;

public sealed class NetworkSessionTests
{
    [Fact]
    public void A_new_player_is_signed_up_in_and_woken_and_is_known_after_a_restart()
    {
        using var online = new Online();
        // A count rather than a flag, so that a callback run twice fails as well as one never run.
        int done = 0;
        online.Await(online.Session.SignUpAsync(() => done++, error => Assert.Fail(error.ToString())));

        Assert.Equal(("NoAuthSignUp NoAuthSignIn Wakeup", 1), (online.Calls, done));
        // A second UserPrefs under the same password stands for the restarted app and shows what
        // was stored, not what online.Prefs holds in memory.
        using var stored = new UserPrefs("password");
        Assert.Equal(online.Player.Uid, stored.GetString(LocalSaveKey.Uid));
        Assert.Equal(
            online.Player.AccessToken, new(stored.GetString(LocalSaveKey.AccessToken), stored.GetLong(LocalSaveKey.AccessTokenExpireAt)));
        // With true as the fallback, only a stored false passes.
        Assert.False(online.TemporaryData.Get(TemporaryKey.Review, true));
    }

    [Fact]
    public void A_token_that_expires_between_two_calls_is_renewed_first()
    {
        using var online = new Online();
        online.Join();
        online.Await(online.AskLoginAsync());
        var refreshToken = online.Player.RefreshToken;

        online.PassTime(TimeSpan.FromHours(2));
        var result = online.Await(online.AskLoginAsync());

        Assert.NotNull(result.Result);
        // The first GetAccount is the call made before the clocks moved. After that the client
        // knows the token has expired, so it renews before it asks.
        Assert.Equal("GetAccount NoAuthRefreshAccessToken GetAccount", online.Calls);
        Assert.Equal(refreshToken, online.Player.RefreshToken);
    }

    [Fact]
    public void A_token_that_only_the_server_has_forgotten_is_renewed_and_the_call_repeated()
    {
        using var online = new Online();
        online.Join();
        // The phone's clock does not move here, so the client still takes its access token as
        // valid and only the server can refuse it.
        online.StopServer();
        online.StartServer();
        var began = Time.Real;

        var result = online.Await(online.AskLoginAsync());

        Assert.NotNull(result.Result);
        // Unlike after an expiry, the first GetAccount here is the refused one, and the last is
        // its repetition within the same AskLoginAsync.
        Assert.Equal("GetAccount NoAuthRefreshAccessToken GetAccount", online.Calls);
        // The refused call is repeated after a pause of about two seconds; 1.8 to 2.2 pass.
        Assert.Equal(2, Time.Real - began, 0.2);
        Assert.False(online.Connecting.AlreadyLoading());
    }

    [Fact]
    public void When_the_refresh_itself_is_refused_the_player_is_signed_in_anew()
    {
        using var online = new Online();
        online.Join();
        // Only the token's text is spoilt. Its expiry stays, so the client still sends it and the
        // refusal comes from the server.
        online.Player.UpdateRefreshToken("of another device", online.Player.RefreshToken.ExpireAt);
        online.PassTime(TimeSpan.FromHours(2));

        var result = online.Await(online.AskLoginAsync());

        Assert.NotNull(result.Result);
        Assert.Equal("NoAuthRefreshAccessToken NoAuthSignIn Wakeup GetAccount", online.Calls);
    }

    [Fact]
    public void An_account_that_is_gone_leads_to_the_title_and_ends_the_call()
    {
        using var online = new Online();
        online.Join();
        // Withdraws through Network directly, so the session still holds the player and tokens of
        // the account that is gone.
        online.Await(online.Network.AsyncUnaryCallTask(
            invoker => new Account.AccountClient(invoker).WithdrawAsync(new WithdrawRequest()), false, NetworkErrorNotifyRule.Ignore));

        var result = online.Await(online.AskLoginAsync());

        Assert.Equal("AccountNotAbleToLogin", result.Error?.StatusMessage);
        // Each way back is tried once: the call, the refresh, the sign-in. When the last fails
        // there is no Wakeup and GetAccount is not repeated.
        Assert.Equal("Withdraw GetAccount NoAuthRefreshAccessToken NoAuthSignIn", online.Calls);
        var popup = Assert.Single(online.Popups);
        Assert.Equal((true, true), (popup.ReturnTitle, popup.ShouldActiveLogin));
    }

    [Fact]
    public void An_account_is_taken_over_with_its_login()
    {
        using var online = new Online();
        online.Join();
        var uid = online.Player.Uid;
        online.Await(online.Session.LinkAsync("nesta-1", "secret-1", null, null));
        // A second sign-up on the same phone makes another account, so the login has to lead back
        // to the first.
        online.Join();
        Assert.NotEqual(uid, online.Player.Uid);

        Exception? refusal = null;
        online.Await(online.Session.SignInAsync("nesta-1", "secret-2", null, error => refusal = error));
        Assert.Equal("AccountInvalidLoginIDorPassword", Assert.IsType<GrpcClientException>(refusal).StatusMessage);

        online.Await(online.Session.SignInAsync("nesta-1", "secret-1", null, null));
        Assert.Equal(uid, online.Player.Uid);
        // The wrong password was reported through the callback alone.
        Assert.Empty(online.Popups);
    }

    [Fact]
    public void Each_players_values_wait_for_their_return_and_the_devices_hold_for_all()
    {
        using var online = new Online();
        // Set before there is a player, the value goes to the first one who joins, as the last
        // assertion shows.
        online.Prefs.SetInt(LocalSaveKey.LastToiletIndex, 1);
        online.Join();
        var first = online.Player.Uid;
        online.Await(online.Session.LinkAsync("nesta-1", "secret-1", null, null));
        online.Prefs.SetFloat(LocalSaveKey.VolumeBgm, 0.5f);
        var group = NotificationHandler.GetGroupName(NotificationHandler.ChannelType.SharingFruit);
        var reminder = Notifications.Schedule(new() { Group = group, Time = DateTime.MaxValue });
        // Signing the same player in again is no change of player, so their value and reminder
        // stay.
        online.Await(online.Session.SignInAsync(null, null));
        Assert.Equal(1, online.Prefs.GetInt(LocalSaveKey.LastToiletIndex));
        Assert.Contains(reminder, Notifications.Pending);

        online.Join();
        Assert.False(online.Prefs.HasKey(LocalSaveKey.LastToiletIndex));
        Assert.DoesNotContain(reminder, Notifications.Pending);
        // Differs from the first player's 1, so the end of the test can tell whose value came
        // back.
        online.Prefs.SetInt(LocalSaveKey.LastToiletIndex, 2);
        using (var later = new UserPrefs("password"))
            Assert.Equal((online.Player.Uid, 0.5f), (later.GetString(LocalSaveKey.Uid), later.GetFloat(LocalSaveKey.VolumeBgm)));

        // Whoever withdraws takes only their own along, and the place is free for the next.
        online.Prefs.DeleteUser(online.Prefs.UserKey);
        online.Player.Reset();
        online.Await(online.Session.SignInAsync("nesta-1", "secret-1", null, null));
        Assert.Equal((first, 1), (online.Player.Uid, online.Prefs.GetInt(LocalSaveKey.LastToiletIndex)));
    }

    [Fact]
    public void A_version_that_may_not_play_is_told_so()
    {
        using var online = new Online();
        // Must follow the creation of Online, whose constructor sets the version to 1.0.0. The
        // version is judged at each sign-in, so one session can get both verdicts.
        Device.Version = "0.0.0";
        online.Join();
        Assert.True(online.TemporaryData.Get<bool>(TemporaryKey.Review));

        Device.Version = "100.0.0";
        Exception? verdict = null;
        online.Await(online.Session.SignInAsync(() => Assert.Fail("It may play"), error => verdict = error));

        Assert.Equal(VersionStatus.UpperLimit, Assert.IsType<VersionException>(verdict).Status);
    }
}
