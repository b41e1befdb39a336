/*
 * Covers where the server sends a player who visits at random, goes round the friends or returns a
 * visit, and what a tree ticket and the watering event bring. Each test starts a world of its own
 * and joins one player. State is set up and read straight in the server's world, mostly through
 * Act, while the visits themselves go through the gRPC clients and are told apart by the host's
 * Mycode. Within a test the calls build on one another, so their order matters.
 */
namespace Varnel.Ostrel.Server.Tests.Visits;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.Friends;
using Varnel.Ostrel.Server.Gifts;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.Visits;
using Varnel.Ostrel.Server.World;

public sealed class VisitTests
{
    /// <summary>
    /// CloudTree is the same id as TestContent.OtherTree, so the tree table of the test content has
    /// a row for it.
    /// </summary>
    const string TreeTicket = "1110-1-020-FN", CloudTree = "1045-1-001-P", StrawberryTree = "2001-2-008-P";

    [Fact]
    public async Task Random_visits_lead_to_other_rooms_and_never_to_a_host_who_has_blocked_the_player()
    {
        await using var world = await TestWorld.StartAsync();
        var player = await world.JoinAsync();
        var visitor = new Visitor.VisitorClient(player.Connection);
        await new Home.HomeClient(player.Connection).GetMyHomeInfoAsync(new());
        // The host who has blocked the player; the code is needed both to look for it among the
        // hosts and to ask for it by name.
        var closed = Act(world, player, call => call.Describe(Neighbours.Named(call, "kuro")).Mycode);

        var hosts = new List<string>();
        for (var i = 0; i < 60; i++) hosts.Add((await visitor.GetVisitorHomeAsync(new())).Mycode);

        // Sixty visits make five rounds of twelve. A host may come again in a later round, but not
        // within one.
        Assert.All(hosts.Chunk(12), round => Assert.Distinct(round));
        Assert.DoesNotContain(closed, hosts);
        // Giving the code outright is no way round the block.
        await Assert.ThrowsAsync<RpcException>(async () => await visitor.GetVisitorHomeAsync(new() { Mycode = closed }));
    }

    [Fact]
    public async Task Random_and_friend_visits_lead_to_trees_that_want_a_hand_while_there_are_any()
    {
        await using var world = await TestWorld.StartAsync();
        var player = await world.JoinAsync();
        var visitor = new Visitor.VisitorClient(player.Connection);
        var open = Act(world, player, call =>
        {
            foreach (var name in new[] { "hachi", "postman", "marin" }) Friendships.Set(call, Neighbours.Named(call, name), FriendStatus.Friend);
            // Only these two trees are left for the player to water. Each other neighbour's tree
            // gets the player as today's waterer, hachi's too, though hachi is a friend.
            var left = new[] { "postman", "marin" }.Select(name => Neighbours.Named(call, name)).ToList();
            foreach (var one in Neighbours.All(call).Select(one => one.Owner))
            {
                // No fruit and a watering dated today make the list of waterers the only
                // difference between the trees.
                var tree = call.Edit<TreeState>(one);
                (tree.FruitUntil, tree.WateredOn, tree.Waterers) = (0, call.Today, left.Contains(one) ? [] : [call.Me]);
            }
            return left.Select(one => call.Describe(one).Mycode).ToHashSet();
        });

        // The visits water nothing, so both trees stay open and the second round must find the
        // same two hosts.
        for (var round = 0; round < 2; round++)
        {
            // Each pair of visits has to reach both hosts: going to one twice while the other
            // waits would fail.
            Assert.Equal(open, [await AtRandomAsync(), await AtRandomAsync()]);
            Assert.Equal(open, [await ToFriendAsync(), await ToFriendAsync()]);
        }

        // Whoever can't tend a tree any more meets somebody new each time.
        Act(world, player, call => call.Edit<Growth>(call.Me).SpentEnergy = call.Rules.Settings.EnergySetting.Max);
        // Three different hosts can't all be among the two with open trees, so the choice must
        // have widened.
        Assert.Distinct([await AtRandomAsync(), await AtRandomAsync(), await AtRandomAsync()]);
        // There are just three friends, so this takes in hachi, whose tree the player has already
        // watered.
        Assert.Distinct([await ToFriendAsync(), await ToFriendAsync(), await ToFriendAsync()]);

        async Task<string> AtRandomAsync() => (await visitor.GetVisitorHomeAsync(new())).Mycode;

        async Task<string> ToFriendAsync() => (await visitor.GetFriendVisitorHomeV2Async(new())).Mycode;
    }

    [Fact]
    public async Task No_two_random_visits_in_a_row_lead_to_the_same_surroundings()
    {
        // Built replaces only the content, so the population is set after it on the same options.
        await using var world = await TestWorld.StartAsync(options => TestWorld.Built(options) with { Population = Population.Town });
        var player = await world.JoinAsync();
        var visitor = new Visitor.VisitorClient(player.Connection);

        var pots = new List<string>();
        for (var i = 0; i < 20; i++)
        {
            var host = (await visitor.GetVisitorHomeAsync(new())).Mycode;
            // The pot in the host's layout stands for the surroundings.
            pots.Add(Act(world, player, call => call.Get<RoomLayout>(Players.Find(call, host)).ItemIn(ItemType.Pot)));
        }

        // Twenty visits give nineteen neighbouring pairs. A pot may come back later, only not on
        // the very next visit.
        Assert.All(pots.Zip(pots.Skip(1)), pair => Assert.NotEqual(pair.First, pair.Second));
    }

    [Fact]
    public async Task Each_designed_room_is_some_characters_home()
    {
        await using var world = await TestWorld.StartAsync();
        var player = await world.JoinAsync();

        // Takes the names of all designed rooms, strikes out those that characters live in and
        // those that stores use, and expects none to remain. On failure the message shows the
        // rooms left over.
        Assert.Empty(Act(world, player, call =>
            call.Content.Names<PotEquipItemInfo>().Except(Neighbours.All(call).Select(one => one.Character.Room))
                .Except(call.Content.All<StoreEntry>().Select(store => store.Room)).ToList()));
    }

    [Fact]
    public async Task Friend_visits_go_round_the_list_and_a_tree_search_ends_at_its_only_grower()
    {
        await using var world = await TestWorld.StartAsync();
        var player = await world.JoinAsync();
        var visitor = new Visitor.VisitorClient(player.Connection);
        // Without a single friend there is nowhere to go, and the call fails.
        await Assert.ThrowsAsync<RpcException>(async () => await visitor.GetFriendVisitorHomeV2Async(new()));
        var friends = Act(world, player, call =>
        {
            string[] names = ["hachi", "postman", "marin"];
            foreach (var name in names) Friendships.Set(call, Neighbours.Named(call, name), FriendStatus.Friend);
            // The expected order is taken from the friend list itself, not from the order in which
            // the names were added.
            return FriendLists.With(call, FriendStatus.Friend).Select(friend => call.Describe(friend).Mycode).ToList();
        });

        // Four visits to three friends: the last must lead to the first friend again.
        foreach (var expected in friends.Append(friends[0]))
            Assert.Equal(expected, (await visitor.GetFriendVisitorHomeV2Async(new())).Mycode);

        // Also when the clock is set back: it must not turn to and fro between two.
        world.Time.Now -= TimeSpan.FromMinutes(30);
        // Three different hosts out of three friends make one full lap, so that afterwards it is
        // again the turn of friends[1].
        Assert.Distinct(
        [
            (await visitor.GetFriendVisitorHomeV2Async(new())).Mycode, (await visitor.GetFriendVisitorHomeV2Async(new())).Mycode,
            (await visitor.GetFriendVisitorHomeV2Async(new())).Mycode,
        ]);
        world.Time.Now += TimeSpan.FromMinutes(30);

        // Whoever leaves the list doesn't send the round back to its start.
        Assert.Equal(friends[1], (await visitor.GetFriendVisitorHomeV2Async(new())).Mycode);
        // Removes the very friend visited last. The round must still go on to friends[2] and not
        // begin again at friends[0].
        world.Server.World.Act(player.Id, call => Friendships.Set(call, Players.Find(call, friends[1]), FriendStatus.NoneFriend));
        Assert.Equal(friends[2], (await visitor.GetFriendVisitorHomeV2Async(new())).Mycode);

        // Goes to the player's own room first, so that the search doesn't set out from a friend's.
        await visitor.GetVisitorHomeAsync(new() { Mycode = Act(world, player, call => call.Describe(call.Me).Mycode) });
        var search = new FriendVisitorHomeParam { FilterParam = new() { CoordeTreeFilterId = CloudTree } };
        Assert.Equal(CloudTree, (await visitor.GetFriendVisitorHomeV2Async(search)).TreeInfo.ItemId);
        // The player is now with the only friend who grows this tree, so the same search fails and
        // doesn't lead there again.
        await Assert.ThrowsAsync<RpcException>(async () => await visitor.GetFriendVisitorHomeV2Async(search));
    }

    [Fact]
    public async Task Each_day_begins_with_the_friends_whose_mark_the_player_has_put_first()
    {
        await using var world = await TestWorld.StartAsync();
        var player = await world.JoinAsync();
        var marked = Act(world, player, call =>
        {
            foreach (var name in new[] { "hachi", "postman", "marin" }) Friendships.Set(call, Neighbours.Named(call, name), FriendStatus.Friend);
            var dear = Neighbours.Named(call, "postman");
            // Of the three friends only postman bears the mark, so the order asked for below has
            // one clear first.
            call.Edit(Friendships.With(call, dear)).Tag = FriendTagID.Tag1;
            return call.Describe(dear).Mycode;
        });
        var byMark = new FriendVisitorHomeParam { OrderParam = new() { Type = FriendOrderType.Tag1Asc } };

        var last = "";
        // The first day goes to the marked friend and then to another. The second day begins in
        // that other friend's room and must still lead to the marked one first.
        for (var day = 0; day < 2; day++)
        {
            var visitor = new Visitor.VisitorClient((await world.SignInAsync(player.SignIn.Uid)).Connection);
            // Also after a visit to yesterday's last friend on another way.
            if (last != "") await visitor.GetVisitorHomeAsync(new() { Mycode = last });
            Assert.Equal(marked, (await visitor.GetFriendVisitorHomeV2Async(byMark)).Mycode);
            last = (await visitor.GetFriendVisitorHomeV2Async(byMark)).Mycode;
            // The mark puts a friend first but doesn't keep the player there: the second visit
            // moves on.
            Assert.NotEqual(marked, last);
            world.Server.World.Move(TimeSpan.FromDays(1));
        }
    }

    [Fact]
    public async Task Eager_hosts_come_over_in_return_and_each_visit_is_returned_once_oldest_first()
    {
        await using var world = await TestWorld.StartAsync();
        var player = await world.JoinAsync();
        var visitors = new List<string>();
        foreach (var name in new[] { "hinata", "ichigo", "melon" })
        {
            visitors.Add(Water(world, player, name));
            // Time passes after each watering, so the hosts have the chance to come over, and at
            // different times, which gives oldest first a meaning.
            world.Server.World.Move(TimeSpan.FromMinutes(31));
        }

        // Their trees take no more water from the player today, but friends' may bear fruit, and so come first.
        var visitor = new Visitor.VisitorClient((await world.SignInAsync(player.SignIn.Uid)).Connection);
        world.Server.World.Act(player.Id, call =>
        {
            // Leaves out visitors[0], who stays a stranger. The other two become friends with
            // fruit on their trees for another hour.
            foreach (var friend in visitors.Skip(1).Select(code => Players.Find(call, code)))
            {
                Friendships.Set(call, friend, FriendStatus.Friend);
                call.Edit<TreeState>(friend).FruitUntil = call.Now + Time.Hour;
            }
        });
        // visitors[0] came first, but friends with fruit go before, and visitors[1] is the older
        // of those two.
        Assert.Equal(visitors[1], (await visitor.GetReturnVisitorHomeAsync(new())).Mycode);

        // Whichever way leads to a visitor's room, their visit is returned.
        await visitor.GetVisitorHomeAsync(new() { Mycode = visitors[2] });
        // visitors[2] was visited by code just now and is struck off, which leaves only
        // visitors[0]; after that the call fails.
        Assert.Equal(visitors[0], (await visitor.GetReturnVisitorHomeAsync(new())).Mycode);
        await Assert.ThrowsAsync<RpcException>(async () => await visitor.GetReturnVisitorHomeAsync(new()));
    }

    [Fact]
    public async Task Visits_are_returned_once_also_after_the_clock_was_set_back()
    {
        await using var world = await TestWorld.StartAsync();
        var player = await world.JoinAsync();
        var visitor = new Visitor.VisitorClient(player.Connection);
        foreach (var name in new[] { "hinata", "ichigo" }) ComeOver(name);
        // Kept as a code, since the next return but one is compared with it.
        var first = (await visitor.GetReturnVisitorHomeAsync(new())).Mycode;

        world.Time.Now -= TimeSpan.FromDays(30);
        // The new visit is dated thirty days before the one already returned, so a mere comparison
        // with the time of the last return would miss it.
        ComeOver("hinata");

        Assert.Equal(first, (await visitor.GetReturnVisitorHomeAsync(new())).Mycode);
        // Only one host has come over since the clock went back, so a single return is all there
        // is.
        await Assert.ThrowsAsync<RpcException>(async () => await visitor.GetReturnVisitorHomeAsync(new()));

        // Leaves the footprint directly, acting as the neighbour, so the test needn't wait for a
        // host to come over.
        void ComeOver(string name) => world.Server.World.Act(
            player.Id, call => Footprints.Leave(call.As(Neighbours.Named(call, name)), player.Id, TreeActionType.Water));
    }

    [Fact]
    public async Task A_ticket_buys_one_offered_tree_and_takes_its_badge_along()
    {
        await using var world = await TestWorld.StartAsync(TestWorld.Built);
        var player = await world.JoinAsync();
        var nursery = new TreeSelect.TreeSelectClient(player.Connection);
        // One ticket only: the refused choice below must not use it up, or the purchase after it
        // would fail, and the third try has none to pay with.
        Act(world, player, call => call.Give(call.Me, [new Reward { ItemId = TreeTicket, Qty = 1 }], Source.Other));
        Assert.True(HasBadge());

        await Assert.ThrowsAsync<RpcException>(async () => await nursery.SelectTreeAsync(new() { Id = "2001-2-001-P" }));
        await nursery.SelectTreeAsync(new() { Id = StrawberryTree });
        await Assert.ThrowsAsync<RpcException>(async () => await nursery.SelectTreeAsync(new() { Id = StrawberryTree }));

        Assert.Equal(1, Act(world, player, call => call.Get<OwnedItem>(call.Me, StrawberryTree).Stock));
        // The badge goes together with the last ticket.
        Assert.False(HasBadge());

        bool HasBadge() => Act(world, player, call => call.Get<Notices>(call.Me).Badges.ContainsKey("pelora_tree_ticket"));
    }

    /// <summary>
    /// Three waterings are enough for the ticket, two are not.
    /// </summary>
    [Theory]
    [InlineData(2, 0)]
    [InlineData(3, 1)]
    public async Task The_watering_event_counts_each_watering_and_rewards_those_who_helped_enough(int waterings, int tickets)
    {
        await using var world = await TestWorld.StartAsync(TestWorld.Built);
        world.Server.World.Move(TimeSpan.FromDays(5));
        var player = await world.JoinAsync();
        var events = new EventWater.EventWaterClient(player.Connection);
        var before = await events.GetEventPageAsync(new());
        foreach (var name in new[] { "hinata", "ichigo", "marin" }.Take(waterings)) Water(world, player, name);

        var after = await events.GetEventPageAsync(new());
        Assert.Equal(waterings, after.MyWaterCount);
        // The total may hold other people's waterings already, so only the difference is compared.
        Assert.Equal(before.TotalWaterCount + waterings, after.TotalWaterCount);
        // Fetching the page marks its step as watched: the first answer still shows the older
        // value, the second has caught up.
        Assert.True(before.WatchedStep < before.CurrentStep);
        Assert.Equal(after.CurrentStep, after.WatchedStep);

        world.Server.World.Move(TimeSpan.FromDays(20));
        // The reward is looked for in the gift box, still unopened.
        Assert.Equal(tickets, Act(world, player, call => GiftBox.Waiting(call).Count(gift => gift.ItemId == TreeTicket)));

        world.Server.World.Move(TimeSpan.FromDays(8));
        Water(world, player, "hinata");
        var others = Act(world, player, call => call.All<WateringTally>().Where(tally => tally.Owner != call.Me).Select(tally => tally.Id));
        // Each tally carries the id of its run. After a watering in the later period, the others'
        // tallies must all belong to one run, so those of the earlier one may not linger.
        Assert.Single(others.Distinct());
    }

    /// <param name="days">
    /// So far ahead the clock is for one start, between the first waterings and the others. The player then opens last month's rewards, too.
    /// </param>
    /// <param name="isOld">
    /// Until the last watering an earlier version counts, which plans the rewards at the first one.
    /// </param>
    [Theory]
    [InlineData(1, 20, 3, false)]
    [InlineData(3, 20, 3, false)]
    [InlineData(3, 40, 3, false)]
    [InlineData(1, 0, 3, true)]
    [InlineData(1, 20, 3, true)]
    public async Task Watering_together_is_rewarded_once_whatever_the_clock_showed_meanwhile(int first, int days, int then, bool isOld)
    {
        await using var world = await TestWorld.StartAsync(TestWorld.Built);
        var player = await world.JoinAsync();
        // The largest case waters three trees at first and three later, which takes all six names.
        string[] neighbours = ["hinata", "ichigo", "marin", "hachi", "kon", "rose"];
        var run = Act(world, player, call => WateringRun.Current(call)!);
        var earlier = new Reward { ItemId = TreeTicket, Qty = 1 };
        // A ticket that was there before the run. It must neither pass for the run's reward nor be
        // lost.
        world.Server.World.Act(player.Id, call => GiftBox.Put(call, call.Me, [earlier], "みんなで水やり", ""));
        foreach (var name in neighbours.Take(first)) Water(world, player, name);
        if (isOld) LeaveAsBefore(isPlanned: true);

        // Sets the clock directly and then restarts, so that the server starts with the time
        // already ahead and later with it back.
        world.Time.Now += TimeSpan.FromDays(days);
        await world.RestartAsync();
        // The list is copied before the gifts are opened, as opening changes what is waiting.
        Act(world, player, call => GiftBox.Waiting(call).ToList().ConvertAll(gift => GiftBox.Open(call, gift)));
        world.Time.Now -= TimeSpan.FromDays(days);
        await world.RestartAsync();
        // With first at 1 and then at 3, name 0 was watered before, names 1 and 2 follow here, and
        // name 3 is the last watering below.
        foreach (var name in neighbours.Skip(first).Take(then - 1)) Water(world, player, name);
        // With no jump of the clock the appointment from the first watering still stands; after a
        // jump none is left.
        if (isOld) LeaveAsBefore(isPlanned: days == 0);
        Water(world, player, neighbours[first + then - 1]);

        world.Server.World.Move(TimeSpan.FromDays(20));
        // One ticket from before and one for this run, whatever the case.
        Assert.Equal(2, Tickets(world, player));

        // Puts the tally and the appointments into the state the earlier version leaves: not
        // marked as rewarded, and with at most one appointment, at the end of the count.
        void LeaveAsBefore(bool isPlanned) => world.Server.World.Act(player.Id, call =>
        {
            call.Edit<WateringTally>(call.Me, run.Id).IsRewarded = false;
            foreach (var planned in call.All<Appointment>(call.Me).Where(one => one.Entry is WateringRewards)) call.Delete(planned);
            if (isPlanned) call.Later(run.CountEnd, new WateringRewards { EventId = run.Event.Page.EventId, Period = run.Period });
        });
    }

    /// <summary>
    /// Opened gifts have moved into the stock and unopened ones still wait, so both are counted.
    /// </summary>
    static int Tickets(TestWorld world, TestPlayer player) =>
        Act(world, player, call => call.StockOf(TreeTicket) + GiftBox.Waiting(call).Count(gift => gift.ItemId == TreeTicket));

    static T Act<T>(TestWorld world, TestPlayer player, Func<Call, T> act) => world.Server.World.Act(player.Id, act);

    /// <summary>Answers the host's code.</summary>
    static string Water(TestWorld world, TestPlayer player, string neighbour) => Act(world, player, call =>
    {
        // Clears any fruit before watering, so the result doesn't hang on what the tree bore.
        var host = Neighbours.Named(call, neighbour);
        call.Edit<TreeState>(host).FruitUntil = 0;
        Trees.Water(call, host, ActionFrom.RandomVisit);
        return call.Describe(host).Mycode;
    });
}
