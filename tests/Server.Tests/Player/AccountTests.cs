/*
 * Tests how accounts are made, entered, renewed, linked, cleaned up and withdrawn, mostly through
 * the account client. A connection made by world.Connect without a token can only use the calls
 * that need no sign-in, while player.Connection carries the player's token. Time passes by adding
 * to world.Time.Now, which is what tokens, waits after wrong passwords and unused accounts are
 * measured by. Refusals arrive as RpcException, told apart by status code or by a message code in
 * the detail.
 */
namespace Varnel.Ostrel.Server.Tests.Player;

using System.Text.Json;
using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.World;

public sealed class AccountTests
{
    /// <summary>
    /// The uid alone must lead back to the same account after the restart, and the server's time
    /// must be that of the test clock, in milliseconds.
    /// </summary>
    [Fact]
    public async Task A_player_signs_in_again_after_a_restart()
    {
        await using var world = await TestWorld.StartAsync();
        var player = await world.JoinAsync();

        await world.RestartAsync();
        var again = await world.SignInAsync(player.SignIn.Uid);
        var wakeup = await new Account.AccountClient(again.Connection).WakeupAsync(new WakeupRequest());

        Assert.Equal(player.SignIn.Mycode, again.SignIn.Mycode);
        Assert.Equal(world.Time.Now.ToUnixTimeMilliseconds(), wakeup.ServerTime);
    }

    /// <summary>
    /// A device that signs up twice without signing in gets the same uid again. Once that uid has
    /// been entered, the next sign-up from the device makes a new account.
    /// </summary>
    [Fact]
    public async Task A_device_that_asks_again_gets_the_account_that_it_never_entered()
    {
        await using var world = await TestWorld.StartAsync();
        var account = new Account.AccountClient(world.Connect());
        async Task<string> JoinAsync(string device) => (await account.NoAuthSignUpAsync(new SignUpRequest { DeviceId = device })).Uid;

        var lost = await JoinAsync("a");
        var again = await JoinAsync("a");
        var another = await JoinAsync("b");
        await account.NoAuthSignInAsync(new SignInRequest { Uid = again });
        var second = await JoinAsync("a");

        Assert.Equal(lost, again);
        // Three distinct uids are expected: the shared first one for "a", the one for "b" and the
        // new one for "a".
        Assert.Equal(3, new[] { again, another, second }.Distinct().Count());
    }

    /// <summary>
    /// After a day the access token is refused, but the refresh token from the same sign-in still
    /// gets a new one that works.
    /// </summary>
    [Fact]
    public async Task An_old_token_is_refused_until_it_is_renewed()
    {
        await using var world = await TestWorld.StartAsync();
        var player = await world.JoinAsync();
        world.Time.Now += TimeSpan.FromDays(1);

        var refused = await Assert.ThrowsAsync<RpcException>(async () =>
            await new Account.AccountClient(player.Connection).GetAccountAsync(new Empty()));
        var renewed = await new Account.AccountClient(world.Connect()).NoAuthRefreshAccessTokenAsync(
            new RefreshTokenRequest { RefreshToken = player.SignIn.RefreshToken });
        await new Account.AccountClient(world.Connect(renewed.AccessToken)).GetAccountAsync(new Empty());

        Assert.Equal(StatusCode.Unauthenticated, refused.StatusCode);
    }

    /// <summary>
    /// A login id and password linked on one connection open the same uid on another that has no
    /// token.
    /// </summary>
    [Fact]
    public async Task A_linked_login_opens_the_account_elsewhere_and_only_with_its_password()
    {
        await using var world = await TestWorld.StartAsync();
        var player = await world.JoinAsync();
        await new Account.AccountClient(player.Connection).LinkAccountAsync(new LinkRequest { LoginId = "nesta-1", Password = "secret-1" });

        var open = new Account.AccountClient(world.Connect());
        var elsewhere = await open.NoAuthSignInAsync(new SignInRequest { LoginId = "nesta-1", Password = "secret-1" });
        var wrong = await Assert.ThrowsAsync<RpcException>(async () =>
            await open.NoAuthSignInAsync(new SignInRequest { LoginId = "nesta-1", Password = "secret-2" }));

        Assert.Equal(player.SignIn.Uid, elsewhere.Uid);
        // The detail carries a code for the client, which is checked here in place of the status.
        Assert.Contains("\"messageCode\":\"AccountInvalidLoginIDorPassword\"", wrong.Status.Detail);
    }

    /// <summary>
    /// Waiting applies to one account and to devices other than its own, so that someone who
    /// guesses can't lock the owner out.
    /// </summary>
    [Fact]
    public async Task Wrong_passwords_make_only_the_next_guess_for_the_same_account_wait_and_never_the_accounts_own_device()
    {
        await using var world = await TestWorld.StartAsync();
        var open = new Account.AccountClient(world.Connect());
        // Signing up from "home" and entering the account makes that the account's own device,
        // which the later guess from "home" depends on.
        var player = await world.SignInAsync((await open.NoAuthSignUpAsync(new SignUpRequest { DeviceId = "home" })).Uid);
        await new Account.AccountClient(player.Connection).LinkAccountAsync(new LinkRequest { LoginId = "nesta-1", Password = "secret-1" });
        await new Account.AccountClient((await world.JoinAsync()).Connection)
            .LinkAccountAsync(new LinkRequest { LoginId = "nesta-2", Password = "secret-2" });

        // Whoever asks each second is heard three times, and again after 1, 2, 4, 8, 16 and 32 seconds.
        var heard = 0;
        // Guesses are heard at seconds 0, 1, 2, 3, 5, 9, 17 and 33, which makes 8. The next would
        // be at 65, just after the loop ends, and so the guess that follows it is heard again.
        for (var second = 0; second < 65; second++, world.Time.Now += TimeSpan.FromSeconds(1))
            if (await GuessAsync("nesta-1", "wrong-1") == "AccountInvalidLoginIDorPassword") heard++;
        Assert.Equal(8, heard);
        Assert.Equal("AccountInvalidLoginIDorPassword", await GuessAsync("nesta-1", "wrong-1"));

        // While the wait lasts, even the right password is turned away, so the answer gives
        // nothing away about it. Another account can be entered from the same device meanwhile.
        Assert.Equal("AccountLoginTooOften", await GuessAsync("nesta-1", "secret-1"));
        Assert.Equal("", await GuessAsync("nesta-2", "secret-2"));
        Assert.Equal("", await GuessAsync("nesta-1", "secret-1", device: "home"));
        await world.SignInAsync(player.SignIn.Uid);

        // Ten minutes outlast the wait. The right password then clears the count, so the wrong one
        // after it is heard at once.
        world.Time.Now += TimeSpan.FromMinutes(10);
        Assert.Equal("", await GuessAsync("nesta-1", "secret-1"));
        Assert.Equal("AccountInvalidLoginIDorPassword", await GuessAsync("nesta-1", "wrong-1"));

        // Gives an empty string for a successful sign-in and otherwise the message code from the
        // JSON in the refusal's detail.
        async Task<string> GuessAsync(string id, string password, string device = "away")
        {
            try
            {
                await open.NoAuthSignInAsync(new SignInRequest { LoginId = id, Password = password, DeviceId = device });
                return "";
            }
            catch (RpcException refused)
            {
                return JsonDocument.Parse(refused.Status.Detail).RootElement.GetProperty("messageCode").GetString()!;
            }
        }
    }

    /// <summary>
    /// While the option holds no device, even a sign-up with an equally blank id is refused. Once
    /// it is set, only that device may sign up.
    /// </summary>
    [Fact]
    public async Task Other_programs_on_the_machine_cant_sign_up()
    {
        await using var world = await TestWorld.StartAsync(options => options with { Device = new("") });
        var open = new Account.AccountClient(world.Connect());

        await Assert.ThrowsAsync<RpcException>(() => SignUpAsync(""));
        // Changes the option while the server runs, so the server has to read it anew at each
        // sign-up.
        world.Options.Device.Value = "home";
        await SignUpAsync("home");
        await Assert.ThrowsAsync<RpcException>(() => SignUpAsync("away"));

        // Counts accounts over all owners: the two refused sign-ups must not have left any behind.
        Assert.Single(world.Server.World.Act(0, call => call.All<AccountState>()));

        async Task SignUpAsync(string device) => await open.NoAuthSignUpAsync(new SignUpRequest { DeviceId = device });
    }

    /// <summary>
    /// Signs up 30 times without entering any account, half with ids of their own and half with a
    /// blank one, and expects a limited number to be kept.
    /// </summary>
    [Fact]
    public async Task Accounts_that_nobody_enters_are_few_and_small_and_go_with_all_that_they_own()
    {
        await using var world = await TestWorld.StartAsync();
        var player = await world.JoinAsync();
        var open = new Account.AccountClient(world.Connect());
        var before = Owners();

        for (var i = 0; i < 30; i++) await open.NoAuthSignUpAsync(new SignUpRequest { DeviceId = i % 2 == 0 ? $"{i}" : "" });
        // A device id of 100,000 characters is refused outright, so that accounts nobody enters
        // can't take up much room.
        var refused = await Assert.ThrowsAsync<RpcException>(async () =>
            await open.NoAuthSignUpAsync(new SignUpRequest { DeviceId = new string('x', 100_000) }));
        Assert.Equal(StatusCode.FailedPrecondition, refused.StatusCode);
        Assert.InRange(Owners().Count - before.Count, 1, 21);

        // After eight days the unentered accounts must be gone, while the player who did sign in
        // is kept.
        world.Time.Now += TimeSpan.FromDays(8);
        await world.SignInAsync(player.SignIn.Uid);
        Assert.Equal(before, Owners());

        // Joins the owners of accounts with the owners of items, so items left behind by a removed
        // account would show too. Sorting makes the two lists comparable.
        List<long> Owners() => world.Server.World.Act(0, call =>
            call.All<AccountState>().Select(account => account.Owner).Union(call.All<OwnedItem>().Select(item => item.Owner)).Order().ToList());
    }

    /// <summary>
    /// Withdraws an account that has a notice, habits and a friend, then checks that none of these
    /// outlives it.
    /// </summary>
    [Fact]
    public async Task A_withdrawn_account_can_neither_act_nor_sign_in()
    {
        await using var world = await TestWorld.StartAsync();
        var player = await world.JoinAsync();
        var account = new Account.AccountClient(player.Connection);
        world.Server.World.Act(player.Id, call => call.Notify(player.Id, NoticeKey.Giftbox));
        await new Home.HomeClient(player.Connection).GetMyHomeInfoAsync(new Empty());
        // Makes sure that there are habits to lose, or the empty list at the end would prove
        // nothing.
        Assert.NotEmpty(Habits());
        var friend = await world.JoinAsync();
        world.Server.World.Act(player.Id, call => Friendships.Set(call, friend.Id, FriendStatus.Friend));

        var withdrawal = account.WithdrawAsync(new WithdrawRequest());
        await withdrawal;
        // A notice was set for the player earlier, but the answer to the withdrawal must no longer
        // carry one in its headers.
        Assert.Null((await withdrawal.ResponseHeadersAsync).GetValue("q7-notice"));

        // The client still holds the token from before the withdrawal, which must stop working at
        // once and not just when it grows old.
        var act = await Assert.ThrowsAsync<RpcException>(async () => await account.GetAccountAsync(new Empty()));
        var signIn = await Assert.ThrowsAsync<RpcException>(() => world.SignInAsync(player.SignIn.Uid));

        Assert.Equal(StatusCode.Unauthenticated, act.StatusCode);
        Assert.Contains("AccountNotAbleToLogin", signIn.Status.Detail);
        Assert.Empty(Habits());
        // The friendship has to end on the friend's side as well, or they would keep a friend who
        // is gone.
        Assert.Empty(world.Server.World.Act(friend.Id, call => Friendships.All(call).ToList()));

        // Reads the player's repeating appointments inside the world, which still works once the
        // player's own calls are refused.
        List<Appointment> Habits() =>
            world.Server.World.Act(player.Id, call => call.All<Appointment>(call.Me).Where(one => one.Entry.IsHabit).ToList());
    }
}
