/*
 * Tests how the game's network layer queues, refuses, ends and reports calls, against a local
 * server behind a Cable. Online supplies the phone, the player, the recorded popups and the log of
 * calls that reached the server; reading Calls also empties that log, so each check covers what
 * came since the last one. Many tests follow one pattern: hold the cable, start a call, step the
 * phone, wait in real time until the server has logged it, then cut or release. Await steps the
 * phone until the answer is there, so it can't be used while a call is meant to hang.
 */
namespace Client.Tests.Net;

using Engine;
using R3;
using Varnel.Ostrel;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

public sealed class NetworkHandlerTests
{
    [Fact]
    public void Calls_run_one_after_another_and_each_gets_its_own_answer()
    {
        using var online = new Online();
        online.Join();
        online.Cable.Hold();
        var login = online.AskLoginAsync();
        var profile = online.AskProfileAsync();
        // The first call is sent, but its answer is stuck in the cable, so the second must stay in
        // the queue.
        online.StepUnanswered(5);
        WaitFor(() => !online.Log.IsEmpty);
        // Real time in which a second call, had it been sent wrongly, would reach the server and
        // show in the log.
        Thread.Sleep(50);
        Assert.Equal("GetAccount", online.Calls);

        online.Cable.Release();

        Assert.Equal("", online.Await(login).Result?.LoginId);
        Assert.Equal(online.Player.Mycode, online.Await(profile).Result?.UserInfo.Mycode);
        Assert.Equal("GetMyInfo", online.Calls);
        Assert.All(online.Headers, keys => Assert.Contains("q7-master-checksum", keys));
    }

    [Fact]
    public void A_call_shows_the_indicator_when_its_turn_has_come()
    {
        using var online = new Online();
        online.Join();
        // The slow line keeps the background call busy long enough to look at the indicator while
        // the player's call is still waiting behind it.
        online.Phone.Delay = _ => 3;
        Relation.RenewAsync(online.Network, online.Player.Mycode).Forget();
        online.Phone.Run(0.1);
        Assert.False(online.Connecting.AlreadyLoading());

        var profile = online.Network.TryCallAsync(to => new Profile.ProfileClient(to).GetMyInfoAsync(new Empty()));
        online.Phone.Run(0.1);
        Assert.False(online.Connecting.AlreadyLoading());
        // Only now has the background call ended and the player's call been sent. The indicator
        // belongs to the sending, not to the waiting.
        Assert.True(online.Phone.Until(online.Connecting.AlreadyLoading));

        Assert.NotNull(online.Await(profile));
        Assert.False(online.Connecting.AlreadyLoading());
    }

    [Fact]
    public void A_call_of_the_player_is_made_although_one_before_it_was_refused_in_the_background()
    {
        using var online = new Online();
        online.Join();
        // The server refuses this name. The refusal must stay with this call and not take along
        // the one queued behind it.
        var isRenewed = Relation.RenewAsync(online.Network, "nobody");
        var login = online.AskLoginAsync();

        Assert.False(online.Await(isRenewed));
        Assert.NotNull(online.Await(login).Result);
    }

    [Fact]
    public void A_second_tap_is_refused_but_not_a_later_one()
    {
        using var online = new Online();
        online.Join();
        // Both calls come from the same place in the code. The second is turned away while the
        // first is still under way.
        Task<NetworkTaskResult<LoginIdReply>> first = online.AskLoginAsync(), second = online.AskLoginAsync();
        Assert.Equal("canceld", online.Await(second).Error?.StatusMessage);
        Assert.NotNull(online.Await(first).Result);

        online.Phone.Run(0.1);
        // A tenth of a second after the first answer the guard still refuses, and after 0.2 more
        // it lets the call pass. Of the four calls asked for, two reach the server.
        Assert.Equal(-1, online.Await(online.AskLoginAsync()).Error?.StatusCode);
        online.Phone.Run(0.2);
        Assert.NotNull(online.Await(online.AskLoginAsync()).Result);
        Assert.Equal("GetAccount GetAccount", online.Calls);
    }

    [Fact]
    public void Without_the_guard_calls_of_one_site_follow_each_other()
    {
        using var online = new Online();
        online.Join();
        var first = online.Player.Uid;
        online.Join();
        var second = online.Player.Uid;

        Task<SignInReply?>[] calls;
        using (NetworkHandler.NotCheckDuplicateTemporarily())
        {
            // An inner scope that ends must not switch the guard on again while the outer one is
            // still open.
            using (NetworkHandler.NotCheckDuplicateTemporarily()) { }
            calls = [SignInAsync(online, first), SignInAsync(online, second), SignInAsync(online, first)];
        }
        // The guard is back and calls from the same place are still waiting, so this one is
        // refused and never reaches the server.
        var refused = online.Await(SignInAsync(online, second));

        Assert.Equal([first, second, first], calls.Select(call => online.Await(call)?.Uid));
        Assert.Null(refused);
        Assert.Equal("NoAuthSignIn NoAuthSignIn NoAuthSignIn", online.Calls);
    }

    [Fact]
    public void A_server_that_is_gone_ends_the_call_and_those_behind_it_and_is_found_again()
    {
        using var online = new Online();
        online.Join();
        online.StopServer();

        Task<NetworkTaskResult<LoginIdReply>> login = online.AskLoginAsync();
        var profile = online.AskProfileAsync();

        Assert.Equal("client_parse_err", online.Await(login).Error?.StatusMessage);
        // The call behind the failed one is cancelled without a popup of its own, so the player
        // sees a single message.
        Assert.Equal("canceld", online.Await(profile).Error?.StatusMessage);
        var popup = Assert.Single(online.Popups);
        Assert.Equal(("通信エラー", true), (popup.Title, popup.ReturnTitle));
        Assert.StartsWith("通信エラーが発生しました\nタイトルに戻ります\n[", popup.Message);
        Assert.False(online.Connecting.AlreadyLoading());

        online.StartServer();
        // Long enough for the guard against a second tap to let the same call through again.
        online.Phone.Run(0.3);
        Assert.NotNull(online.Await(online.AskLoginAsync()).Result);
    }

    [Fact]
    public void An_answer_that_is_lost_on_its_way_ends_the_call_which_is_not_made_twice()
    {
        using var online = new Online();
        online.Join();
        online.Cable.Hold();
        var login = online.AskLoginAsync();
        online.StepUnanswered(2);
        // The server must have got the call before the cut. Otherwise this would be a call that
        // was never sent, which is another case.
        WaitFor(() => !online.Log.IsEmpty);

        online.Cable.Cut();

        Assert.Equal("client_parse_err", online.Await(login).Error?.StatusMessage);
        online.Phone.Until(() => online.Log.Count == 2);
        // Time for a repetition to show up. The server may already have acted on the call, so only
        // the error report may follow it.
        online.Phone.Run(5);
        Assert.Equal("GetAccount ClientErrorReport", online.Calls);
        Assert.Single(online.Popups);
    }

    [Fact]
    public void Only_a_payment_that_was_never_sent_leaves_the_player_on_the_screen()
    {
        using var online = new Online();
        online.Join();
        // Both scopes stay open for the whole test, so the two popups differ only by how far the
        // call came.
        using var stay = online.Network.StayOnLostConnection();
        using var leave = online.Network.LeaveOnLostConnection();
        online.Cable.Hold();
        var login = online.AskLoginAsync();
        online.StepUnanswered(2);
        WaitFor(() => !online.Log.IsEmpty);
        online.Cable.Cut();
        online.Await(login);

        // The report of the failure has connected anew. The phone needs a moment to notice that this connection has gone, too.
        online.Phone.Until(() => online.Log.Count == 2);
        // This also stops the listener, so unlike after Cut the phone can't connect again and the
        // next call is never sent.
        online.Cable.Dispose();
        Thread.Sleep(200);
        online.Phone.Run(0.3);
        online.Await(online.AskLoginAsync());

        // The first call had reached the server, so its popup leads to the title. The second had
        // not, and the player may stay.
        Assert.Equal([true, false], online.Popups.Select(popup => popup.ReturnTitle));
    }

    [Fact]
    public void What_fails_without_a_network_is_reported_with_the_next_failure()
    {
        using var online = new Online();
        online.Join();

        // The network disappears while the answer is held. The failure can't be reported then, and
        // a second later the server still knows only the call itself.
        FailOnTheWay(() => online.Network.IsReachable = () => false);
        online.Phone.Run(1);
        Assert.Equal("GetAccount", online.Calls);

        online.Network.IsReachable = () => true;
        FailOnTheWay(() => { });
        online.Phone.Until(() => online.Log.Count == 2);
        // One report arrives after the second failure. The extra second would reveal another one.
        online.Phone.Run(1);
        Assert.Equal("GetAccount ClientErrorReport", online.Calls);

        // Makes a call that the server has received but whose answer is lost. The action runs in
        // between, before the phone can notice the cut.
        void FailOnTheWay(Action meanwhile)
        {
            online.Cable.Hold();
            var login = online.AskLoginAsync();
            online.StepUnanswered(2);
            WaitFor(() => !online.Log.IsEmpty);
            meanwhile();
            online.Cable.Cut();
            online.Await(login);
        }
    }

    [Fact]
    public void A_connection_that_falls_silent_ends_the_call()
    {
        using var online = new Online();
        var patience = Varnel.Ostrel.Net.Grpc.Patience;
        // Patience is static and would affect other tests, so it is put back right after Join. The
        // test relies on the connection having taken the two seconds by then.
        Varnel.Ostrel.Net.Grpc.Patience = TimeSpan.FromSeconds(2);
        online.Join();
        Varnel.Ostrel.Net.Grpc.Patience = patience;

        // The connection stays open but nothing comes back through it, so only the channel's own
        // patience can end the call.
        online.Cable.Hold();
        var result = online.Await(online.AskLoginAsync());

        Assert.Equal("client_parse_err", result.Error?.StatusMessage);
        Assert.Equal("GetAccount", online.Calls);
    }

    [Fact]
    public void A_server_that_lives_but_never_answers_doesnt_hold_the_player()
    {
        using var online = new Online();
        using var asked = new ManualResetEventSlim();
        using var answers = new ManualResetEventSlim();
        online.Join();
        // Here the connection stays alive and just the answer is missing, so the patience for a
        // silent line doesn't help. The handler blocks until the test lets go.
        online.Answering = _ =>
        {
            asked.Set();
            answers.Wait();
        };

        var login = online.AskLoginAsync();
        online.StepUnanswered();
        asked.Wait();
        // After 3000 steps the call is still waiting, and 900 more must be enough to end it.
        online.StepUnanswered(50 * 60);
        Assert.False(login.IsCompleted);
        online.StepUnanswered(15 * 60);
        answers.Set();

        Assert.Equal("client_parse_err", online.Await(login).Error?.StatusMessage);
        Assert.True(Assert.Single(online.Popups).ReturnTitle);
        // Only the first entry is compared, because an error report may have come in behind it.
        Assert.Equal("GetAccount", online.Calls.Split(' ')[0]);
        Assert.NotNull(online.Await(online.AskProfileAsync()).Result);
    }

    /// <summary>A server that has to wait in the middle of a reply can lose the next call.</summary>
    [Fact]
    public void A_large_reply_needs_no_word_from_the_phone_on_its_way()
    {
        const int size = 1 << 20;
        using var online = new Online(new TipsMasterList { List = { new TipsMasterItem { Title = new string('a', size) } } });
        online.Join();
        // From the moment the request has arrived, the phone can't grant the server any more room.
        // HTTP/2 starts with a window of about 64 KiB, so a reply of 1 MiB gets through only if
        // the phone has allowed for it beforehand.
        online.Answering = _ => online.Cable.Mute();

        var tables = online.Await(online.Network.AsyncUnaryCallTask(
            invoker => new MasterBundle.MasterBundleClient(invoker).GetMasterAsync(new MasterRequest()),
            false, NetworkErrorNotifyRule.OpenTiming));

        // The message is a little larger than its title, since the encoding adds tags and lengths.
        Assert.True(tables.Result?.CalculateSize() > size);
    }

    [Fact]
    public void An_answer_that_comes_after_the_server_was_changed_is_nobodys()
    {
        using var online = new Online();
        online.Join();
        online.Cable.Hold();
        var late = online.AskLoginAsync();
        var waiting = online.AskProfileAsync();
        online.StepUnanswered(2);
        WaitFor(() => !online.Log.IsEmpty);

        // The change cancels both the call under way and the one still waiting, although the
        // answer to the first is already in the cable.
        online.Choose("second");
        online.StepUnanswered(2);
        Assert.Equal(("canceld", "canceld"), (online.Await(late).Error?.StatusMessage, online.Await(waiting).Error?.StatusMessage));
        var profile = online.AskProfileAsync();
        online.StepUnanswered(2);
        // The old answer comes loose while a new call is open. It must not be taken for that
        // call's answer.
        online.Cable.Release();

        Assert.Equal(online.Player.Mycode, online.Await(profile).Result?.UserInfo.Mycode);
        Assert.Empty(online.Popups);
    }

    [Fact]
    public void On_a_bad_line_every_call_ends_once_with_its_own_answer_or_none()
    {
        using var online = new Online();
        string[] players = [.. Enumerable.Range(0, 4).Select(_ =>
        {
            online.Join();
            return online.Player.Uid;
        })];
        // The seed fixes the rounds and steps at which the line is cut. The threads still run
        // freely, so the outcome of a single call can differ between runs.
        var dice = new Random(7);
        int answered = 0, failed = 0;
        // The players' calls come from one place in the code and would otherwise be refused as
        // repetitions.
        using var _ = NetworkHandler.NotCheckDuplicateTemporarily();

        for (var round = 0; round < 60; round++)
        {
            var calls = players.Select(uid => SignInAsync(online, uid)).ToArray();
            if (dice.Next(3) == 0)
            {
                online.StepUnanswered(dice.Next(4));
                // The short sleep lets the server get further before the cut, so calls are hit
                // before, during and after their answer.
                if (dice.Next(2) == 0) Thread.Sleep(1);
                online.Cable.Cut();
            }
            for (var i = 0; i < players.Length; i++)
            {
                var reply = online.Await(calls[i]);
                if (reply == null) failed++;
                else answered++;
                // A failed call compares the player with itself and passes. Only an answer meant
                // for somebody else fails here.
                Assert.Equal(reply?.Uid ?? players[i], players[i]);
            }
        }

        Assert.InRange(failed, 1, answered);
        // Every answered call must be in the log, and more than 60 * 4 = 240 entries would mean
        // that calls were repeated.
        Assert.InRange(online.Log.Count(line => line.Contains("NoAuthSignIn")), answered, 60 * players.Length);
    }

    [Theory]
    [InlineData(NetworkErrorNotifyRule.OpenTiming, 1, true)]
    [InlineData(NetworkErrorNotifyRule.CloseTiming, 1, false)]
    [InlineData(NetworkErrorNotifyRule.Ignore, 0, true)]
    public void A_refusal_is_told_as_the_caller_wants(NetworkErrorNotifyRule rule, int popups, bool atOnce)
    {
        using var online = new Online();
        online.Join();
        GrpcClientException? refusal = null;
        online.Network.AsyncUnaryCall(
            invoker => new Account.AccountClient(invoker).LinkAccountAsync(new LinkRequest { LoginId = "short" }), null,
            error => refusal = error, true, rule);

        // With CloseTiming the error callback waits for the popup to be closed, so this runs
        // through its full second.
        online.Phone.Until(() => refusal != null, 1);
        Assert.Equal((popups, atOnce), (online.Popups.Count, refusal != null));
        if (!atOnce) online.Popups[0].OnClose!();

        Assert.Equal("refused", refusal?.StatusMessage);
        // With Ignore there is no popup and nothing to compare. The other two show the refusal's
        // own message and don't lead to the title.
        Assert.All(online.Popups, popup => Assert.Equal((refusal!.Message, false), (popup.Message, popup.ReturnTitle)));
        online.Phone.Run(1);
        // A refusal is an answer: it is neither repeated nor reported as an error.
        Assert.Equal("LinkAccount", online.Calls);
    }

    [Fact]
    public void Without_a_network_the_player_decides()
    {
        using var online = new Online();
        online.Join();
        online.Network.IsReachable = () => false;
        var login = online.AskLoginAsync();
        var given = online.AskProfileAsync();
        online.Phone.Run(1);
        // Each call asks with a popup of its own, in the order in which they were made.
        Assert.Equal([true, true], online.Popups.Select(popup => popup.Select));

        online.Popups[1].OnLeave!();
        Assert.Equal("canceld", online.Await(given).Error?.StatusMessage);
        online.Network.IsReachable = () => true;
        // Closing the popup tries again and leaving gives up. The given-up call never reaches the
        // server, so just one shows in the log.
        online.Popups[0].OnClose!();
        Assert.NotNull(online.Await(login).Result);
        Assert.Equal("GetAccount", online.Calls);
    }

    [Fact]
    public void A_callback_that_fails_leads_to_the_title_and_lets_other_calls_go_on()
    {
        using var online = new Online();
        online.Join();
        // The exception comes from the caller's code after a good answer, so the error callback
        // must stay silent.
        online.Network.AsyncUnaryCall<LoginIdReply>(
            invoker => new Account.AccountClient(invoker).GetAccountAsync(new Empty()),
            _ => throw new FormatException("odd"), _ => Assert.Fail("It was answered"),
            true, NetworkErrorNotifyRule.OpenTiming);
        var profile = online.AskProfileAsync();

        Assert.NotNull(online.Await(profile).Result);
        Assert.True(Assert.Single(online.Popups).ReturnTitle);
    }

    [Fact]
    public void A_stream_makes_one_call_for_each_who_listens()
    {
        using var online = new Online();
        online.Join();
        var stream = online.Network.AsyncUnaryCallObservable(
            invoker => new Account.AccountClient(invoker).GetAccountAsync(new Empty()), false, NetworkErrorNotifyRule.OpenTiming);
        // Building the stream sends nothing. The call is made on subscribing.
        Assert.Equal("", online.Calls);

        List<string> heard = [];
        for (var i = 0; i < 2; i++)
            stream.Subscribe(
                reply => heard.Add($"reply '{reply.LoginId}'"), end => heard.Add(end.IsSuccess ? "end" : end.Exception.Message));
        online.Phone.Until(() => heard.Count == 3);

        // The second listener makes a second call from the same place and is refused on the spot,
        // so its message comes before the first one's reply.
        Assert.Equal(["canceld", "reply ''", "end"], heard);
    }

    [Fact]
    public void The_maintenance_page_says_whether_the_server_is_down()
    {
        using var online = new Online();
        // No page means no maintenance, which is not the same as a server that can't be reached at
        // all.
        Assert.Equal(MaintenanceStatus.None, online.Await(online.Network.CheckMaintenanceAsync()));

        online.WriteMaintenancePage();
        Assert.Equal(MaintenanceStatus.Valid, online.Await(online.Network.CheckMaintenanceAsync()));

        online.StopServer();
        Assert.Equal(MaintenanceStatus.Error, online.Await(online.Network.CheckMaintenanceAsync()));
    }

    /// <summary>
    /// Gives null for any call that fails, as errors are neither shown nor passed on. To the guard,
    /// all who use this method call from the same place.
    /// </summary>
    static async Task<SignInReply?> SignInAsync(Online online, string uid)
    {
        SignInReply? answer = null;
        await online.Network.AsyncNoAuthUnaryCall(
            invoker => new Account.AccountClient(invoker).NoAuthSignInAsync(new SignInRequest { Uid = uid }), reply => answer = reply, null,
            true, NetworkErrorNotifyRule.Ignore);
        return answer;
    }

    /// <summary>
    /// Waits in real time without stepping the phone, so the server's threads go on while the game
    /// stands still.
    /// </summary>
    static void WaitFor(Func<bool> condition) => Assert.True(SpinWait.SpinUntil(condition, 10_000));
}
