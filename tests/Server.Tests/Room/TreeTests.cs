/*
 * Checks the tree of a room from watering to harvest, and what follows from it: sparkles left by
 * helpers, fruit shared between players, and badges made of fruit. The helpers at the end wrap the
 * gRPC calls; watering and harvest take the acting player first and the tree's owner second, and
 * are given the same player twice for one's own tree. World.Act sets counters and times directly
 * to skip days of play. LaterAsync moves the time and signs in again, so a test that goes on with
 * the player must keep the one it returns.
 */
namespace Varnel.Ostrel.Server.Tests.Room;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.Tutorial;
using Varnel.Ostrel.Server.World;

public sealed class TreeTests
{
    [Fact]
    public async Task One_watering_a_day_brings_a_fruit_that_only_the_owner_harvests_once()
    {
        await using var world = await TestWorld.StartAsync();
        var owner = await world.JoinAsync();
        TreeActionReply watered = new();
        for (var day = 1; day <= 5; day++)
        {
            // The move comes before the watering, since a second one on the same day is refused,
            // as the end of the loop checks.
            owner = await LaterAsync(world, owner, TimeSpan.FromDays(1));
            watered = await WaterAsync(owner, owner);
            Assert.Equal(day, watered.TreeInfo.CurrentWater);
            await Assert.ThrowsAsync<RpcException>(() => WaterAsync(owner, owner));
        }
        // The fifth watering is the last one needed, matching the MaxWater of 5 that a tree
        // reports.
        Assert.True(watered.TreeInfo.FruitsInfo.Harvestable);

        var stranger = await world.JoinAsync();
        // Refused while the fruit is still there, so the reason is who asks and not an empty tree.
        await Assert.ThrowsAsync<RpcException>(() => HarvestAsync(stranger, owner));

        var harvested = await HarvestAsync(owner, owner);
        Assert.Contains(new Reward { ItemId = TestContent.Fruit, Qty = 5 }, harvested.VisibleRewardList);
        Assert.Null(harvested.TreeInfo.FruitsInfo);
        await Assert.ThrowsAsync<RpcException>(() => HarvestAsync(owner, owner));
    }

    [Fact]
    public async Task A_friends_last_watering_brings_a_fruit_for_both_and_leaves_sparkles()
    {
        await using var world = await TestWorld.StartAsync();
        var owner = await world.JoinAsync();
        var friend = await world.JoinAsync();
        // Makes the two friends and leaves the tree one watering short, so the friend's watering
        // is the fifth.
        world.Server.World.Act(owner.Id, call =>
        {
            Friendships.Set(call, friend.Id, FriendStatus.Friend);
            return call.Edit<TreeState>(call.Me).Water = 4;
        });

        await WaterAsync(friend, owner);
        // A friend gets one fruit, and only once, while the owner's five stay on the tree until
        // the owner harvests.
        Assert.Contains(new Reward { ItemId = TestContent.Fruit, Qty = 1 }, (await HarvestAsync(friend, owner)).VisibleRewardList);
        await Assert.ThrowsAsync<RpcException>(() => HarvestAsync(friend, owner));

        Assert.Contains(new Reward { ItemId = TestContent.Fruit, Qty = 5 }, (await HarvestAsync(owner, owner)).VisibleRewardList);
        var collected = await new Tree.TreeClient(owner.Connection).ReceiveRewardFromOtherActionAsync(new Empty());
        // The friend's watering and harvest are counted apart, and each has its own entry in the
        // list.
        Assert.Equal((1, 1), (collected.WaterCount, collected.HarvestCount));
        Assert.All(collected.TreeActionInfoList, info => Assert.Equal(friend.SignIn.Mycode, info.UserInfo.Mycode));
    }

    [Theory]
    [InlineData(19, false)]
    [InlineData(20, true)]
    public async Task The_last_watering_needs_the_energy_for_the_harvest_too(int energy, bool isEnough)
    {
        await using var world = await TestWorld.StartAsync();
        var owner = await world.JoinAsync();
        world.Server.World.Act(owner.Id, call => call.Edit<TreeState>(call.Me).Water = 4);
        world.Server.World.Act(owner.Id, call => call.Edit<Growth>(call.Me).Level = 50);
        // Energy is stored as what was spent of 100, so 20 left is written as 80 and 19 as 81.
        world.Server.World.Act(owner.Id, call => call.Edit<Growth>(call.Me).SpentEnergy = 100 - energy);

        if (!isEnough)
        {
            await Assert.ThrowsAsync<RpcException>(() => WaterAsync(owner, owner));
            // A refused watering must not use up the day's turn.
            Assert.True((await TreeOfAsync(owner)).Waterable);
            return;
        }
        await WaterAsync(owner, owner);
        // Starting from 20, watering and harvest together end at 0, so 20 is the exact price of
        // both.
        Assert.Equal(0, (await HarvestAsync(owner, owner)).GrowthInfo.ChangedEnergyInfo.Energy);
    }

    [Fact]
    public async Task A_fruit_is_gone_after_a_day_or_with_its_tree()
    {
        await using var world = await TestWorld.StartAsync();
        var owner = await world.JoinAsync();
        await RipenAsync();
        // Exactly 24 hours is already too late: the end of the day doesn't belong to the fruit's
        // time.
        owner = await LaterAsync(world, owner, TimeSpan.FromHours(24));
        Assert.Null((await TreeOfAsync(owner)).FruitsInfo);

        await RipenAsync();
        world.Server.World.Act(owner.Id, call =>
        {
            call.Edit<TutorialState>(call.Me).SkipFirst();
            call.Give(call.Me, [new() { ItemId = TestContent.OtherTree, Qty = 1 }], Source.Other);
        });
        var rooms = new PotCoordination.PotCoordinationClient(owner.Connection);
        var room = await rooms.GetPotEquipItemListAsync(new Empty());
        // Saving the room with the same tree keeps the fruit, so only a change of tree may clear
        // it.
        Assert.NotNull((await rooms.SavePotEquipItemV2Async(room)).TreeInfo.FruitsInfo);

        room.EquipItems.Single(item => item.Position == "TREE").ItemId = TestContent.OtherTree;
        var replanted = (await rooms.SavePotEquipItemV2Async(room)).TreeInfo;
        // Compares the whole message, so water, fruit and the Waterable flag must all be at their
        // defaults too.
        Assert.Equal(new TreeInfo { ItemId = TestContent.OtherTree, MaxWater = 5 }, replanted);
        // Of the two saves only the one that changed the tree counts as replanting.
        Assert.Equal(1, world.Server.World.Act(owner.Id, call => call.Get<TaskCounts>(call.Me).Ever(QuestTask.TreeReplant)));

        // Sets four waterings and lets the owner add the fifth. It needs a day on which the owner
        // hasn't watered yet, which is why the second use comes after the 24 hours.
        Task RipenAsync()
        {
            world.Server.World.Act(owner.Id, call => call.Edit<TreeState>(call.Me).Water = 4);
            return WaterAsync(owner, owner);
        }
    }

    [Fact]
    public async Task Neighbours_leave_sparkles_that_are_collected_once_and_never_pile_up_without_end()
    {
        await using var world = await TestWorld.StartAsync();
        var owner = await world.JoinAsync();
        // The home is loaded once first, and right after that there is nothing to collect yet.
        await new Home.HomeClient(owner.Connection).GetMyHomeInfoAsync(new Empty());
        Assert.False((await TreeOfAsync(owner)).ExistsReward);

        owner = await LaterAsync(world, owner, TimeSpan.FromSeconds(30));
        var first = await CollectAsync();
        Assert.Equal(10, first.ZoridoCount);
        Assert.NotEqual("", Assert.Single(first.TreeActionInfoList).UserInfo.Nickname);
        // One sparkle brings 10, on top of the 500 that were in the wallet before.
        Assert.Equal(510, world.Server.World.Act(owner.Id, call => call.Get<Wallet>(call.Me).Zorido));
        await Assert.ThrowsAsync<RpcException>(CollectAsync);

        // Twenty days go by without collecting, to reach the limit on what can wait.
        for (var day = 0; day < 20; day++) owner = await LaterAsync(world, owner, TimeSpan.FromDays(1));
        var full = await CollectAsync();
        Assert.True(full.IsMaxZoridoCount);
        Assert.Equal(20, full.WaterCount);

        // Who is hidden has helped all the same, but is neither listed nor counted.
        owner = await LaterAsync(world, owner, TimeSpan.FromDays(1));
        // Hides the helper of the first sparkle; the index fails the test if the day brought none.
        world.Server.World.Act(owner.Id, call => Blocks.Hide(call, call.Get<TreeState>(call.Me).Sparkles[0].Helper));
        var hidden = await CollectAsync();
        // Each sparkle pays 10, so a payout of 50 means five sparkles, of which four are counted.
        // This holds as long as the hidden helper left just one of them.
        Assert.Equal(hidden.ZoridoCount / 10 - 1, hidden.WaterCount + hidden.HarvestCount);
        Assert.Equal(hidden.TreeActionInfoList.Count, hidden.WaterCount + hidden.HarvestCount);
        // Trouble in work that no call waits for would show only in the log.
        Assert.DoesNotContain(world.Log, line => line.Contains("failed"));

        async Task<ReceiveRewardReply> CollectAsync() =>
            await new Tree.TreeClient(owner.Connection).ReceiveRewardFromOtherActionAsync(new Empty());
    }

    [Fact]
    public async Task Shared_fruit_goes_round_and_keeps_an_anonymous_giver_unknown()
    {
        await using var world = await TestWorld.StartAsync();
        var giver = await JoinWithFruitAsync();
        var taker = await JoinWithFruitAsync();
        var giving = new Sharing.SharingClient(giver.Connection);
        var taking = new Sharing.SharingClient(taker.Connection);
        var pass = new PassFruitRequest { ItemId = TestContent.Fruit, Anonymous = true };
        // Taking is refused until the ten minutes below have passed.
        await Assert.ThrowsAsync<RpcException>(async () => await giving.TakeFruitAsync(new Empty()));

        world.Server.World.Move(TimeSpan.FromMinutes(10));
        // The list must hold exactly this notice, and after the taking exactly the one that asks
        // to pass fruit on.
        Assert.Equal(["sharing_fruit_take"], await NoticesOfAsync(giver));
        Assert.True((await giving.TakeFruitAsync(new Empty())) is { Anonymous: true, UserInfo: null });
        Assert.Equal(["sharing_fruit_pass"], await NoticesOfAsync(giver));
        await Assert.ThrowsAsync<RpcException>(async () => await giving.TakeFruitAsync(new Empty()));
        // The bed is an item but no fruit, so it can't be passed; the turn stays open for the real
        // fruit that follows.
        await Assert.ThrowsAsync<RpcException>(async () => await giving.PassFruitAsync(new PassFruitRequest { ItemId = "1043-1-007-P" }));

        await giving.PassFruitAsync(pass);
        await Assert.ThrowsAsync<RpcException>(async () => await giving.PassFruitAsync(pass));
        world.Server.World.Act(taker.Id, call => call.Edit<TripState>(call.Me).HasTaken = true);
        var taken = await taking.TakeFruitAsync(new Empty());
        Assert.Null(taken.UserInfo);
        // 5 given, 5 harvested and 1 taken make 11.
        Assert.Equal(11, world.Server.World.Act(taker.Id, call => call.Get<OwnedItem>(call.Me, TestContent.Fruit).Stock));

        await taking.PassFruitAsync(pass);
        world.Server.World.Move(TimeSpan.FromMinutes(10));
        await taking.TakeFruitAsync(new Empty());
        // Asked without an owner, this isn't narrowed to one player, so both passed fruits must
        // have been taken by now.
        Assert.Empty(world.Server.World.Act(taker.Id, call => call.All<SharedFruit>()));

        // Nothing comes from who is hidden, blocked or gone.
        world.Server.World.Act(giver.Id, call => call.Edit<SharedFruit>(call.Me, call.NewId()).ItemId = TestContent.Fruit);
        world.Server.World.Act(taker.Id, call => Blocks.Hide(call, giver.Id));
        await taking.PassFruitAsync(pass);
        world.Server.World.Move(TimeSpan.FromMinutes(10));
        // An anonymous reply would also get through here, so the next check makes sure that the
        // giver's fruit is still waiting.
        Assert.NotEqual(giver.SignIn.Mycode, (await taking.TakeFruitAsync(new Empty())).UserInfo?.Mycode);
        Assert.Single(world.Server.World.Act(giver.Id, call => call.All<SharedFruit>(call.Me)));

        // Joins a player who ends up with ten fruits, five given and five harvested.
        async Task<TestPlayer> JoinWithFruitAsync()
        {
            var player = await world.JoinAsync();
            GiveFruit(world, player, count: 5);
            // Makes the tree ripe without any watering. The time left is tiny, so the harvest must
            // follow before the clock moves.
            world.Server.World.Act(player.Id, call => call.Edit<TreeState>(call.Me).FruitUntil = call.Now + 1);
            await HarvestAsync(player, player);
            return player;
        }
    }

    /// <param name="minutes">How long the avatars have been away when the clock is set back.</param>
    [Theory]
    [InlineData(400, 0)]
    [InlineData(400, 11)]
    [InlineData(1, 5)]
    public async Task Avatars_that_went_to_share_fruit_dont_stay_away_for_a_clock_that_was_set_back(int days, int minutes)
    {
        await using var world = await TestWorld.StartAsync();
        // Moving ahead before the player joins puts all the stored times in the future once the
        // clock goes back by the same days.
        world.Time.Now += TimeSpan.FromDays(days);
        var player = await world.JoinAsync();
        GiveFruit(world, player, count: 5);
        world.Server.World.Act(player.Id, call => call.Edit<TreeState>(call.Me).FruitUntil = call.Now + 1);
        await HarvestAsync(player, player);
        // The cases cover avatars that have just left, are still on their way after 5 minutes, or
        // have been gone longer than the usual ten.
        player = await LaterAsync(world, player, TimeSpan.FromMinutes(minutes));

        world.Time.Now -= TimeSpan.FromDays(days);
        // The restart makes the server start again from what it stored while the clock was ahead.
        await world.RestartAsync();
        player = await world.SignInAsync(player.SignIn.Uid);
        var sharing = new Sharing.SharingClient(player.Connection);
        Assert.True((await sharing.GetSharingFruitStatusAsync(new Empty())).CanTake);
        Assert.Contains("sharing_fruit_take", await NoticesOfAsync(player));
        await sharing.TakeFruitAsync(new Empty());
        Assert.True((await sharing.GetSharingFruitStatusAsync(new Empty())).CanPass);

        // Who has been told of fruit can take it, also when a small correction brings the same minute again.
        await sharing.PassFruitAsync(new PassFruitRequest { ItemId = TestContent.Fruit });
        // With the fruit passed on at minute T, the status is asked at T - 1 and the fruit taken
        // at T + 1, well short of ten minutes.
        world.Time.Now -= TimeSpan.FromMinutes(1);
        Assert.True((await sharing.GetSharingFruitStatusAsync(new Empty())).CanTake);
        world.Time.Now += TimeSpan.FromMinutes(2);
        await sharing.TakeFruitAsync(new Empty());

        // What was planned for the old date tells of no second fruit.
        await LaterAsync(world, player, TimeSpan.FromDays(2));
        Assert.DoesNotContain("sharing_fruit_take", await NoticesOfAsync(await world.SignInAsync(player.SignIn.Uid)));
    }

    [Fact]
    public async Task After_the_clock_was_set_back_a_ripe_tree_waits_for_its_owner_and_a_harvested_one_takes_water()
    {
        await using var world = await TestWorld.StartAsync();
        var owner = await world.JoinAsync();
        var stranger = await world.JoinAsync();
        world.Server.World.Act(owner.Id, call => call.Edit<TreeState>(call.Me).FruitUntil = call.Now + 24 * Time.Hour);
        world.Time.Now -= TimeSpan.FromDays(400);
        (owner, stranger) = (await world.SignInAsync(owner.SignIn.Uid), await world.SignInAsync(stranger.SignIn.Uid));

        // The fruit now ends one day after the corrected time; left as stored, it would hang for
        // 401 days.
        Assert.Equal(world.Time.Now.AddDays(1).ToUnixTimeMilliseconds(), (await TreeOfAsync(owner)).FruitsInfo.ExpireTime);
        await HarvestAsync(owner, owner);
        // A stranger may water though not harvest, and the count starts again from one.
        Assert.Equal(1, (await WaterAsync(stranger, owner)).TreeInfo.CurrentWater);
    }

    [Fact]
    public async Task A_badge_takes_its_fruit_and_is_made_once()
    {
        await using var world = await TestWorld.StartAsync();
        var player = await world.JoinAsync();
        GiveFruit(world, player, count: 9);
        await Assert.ThrowsAsync<RpcException>(MakeAsync);

        GiveFruit(world, player, count: 11);
        Assert.Equal(TestContent.Badge, (await MakeAsync()).CreatedBadge.ItemId);
        // Ten fruits are left, enough for another badge, so the refusal is because this one has
        // been made.
        await Assert.ThrowsAsync<RpcException>(MakeAsync);
        // 9 + 11 = 20 fruits less 10 for the badge leave 10, which is also why 9 alone were too
        // few.
        Assert.Equal(10, world.Server.World.Act(player.Id, call => call.Get<OwnedItem>(call.Me, TestContent.Fruit).Stock));

        async Task<CreateFruitBadgeReply> MakeAsync() =>
            await new Fruits.FruitsClient(player.Connection).CreateFruitBadgeAsync(new() { FruitId = TestContent.Fruit });
    }

    /// <summary>
    /// Adds to what the player has and doesn't set the stock, so repeated calls sum up.
    /// </summary>
    static void GiveFruit(TestWorld world, TestPlayer player, int count) =>
        world.Server.World.Act(player.Id, call => call.Give(call.Me, [new() { ItemId = TestContent.Fruit, Qty = count }], Source.Other));

    static Task<TestPlayer> LaterAsync(TestWorld world, TestPlayer player, TimeSpan span)
    {
        world.Server.World.Move(span);
        return world.SignInAsync(player.SignIn.Uid);
    }

    static async Task<IEnumerable<string>> NoticesOfAsync(TestPlayer player) =>
        (await new Notice.NoticeClient(player.Connection).GetListAsync(new Empty())).NoticeList.Select(notice => notice.Key);

    static async Task<TreeInfo> TreeOfAsync(TestPlayer player) =>
        (await new Tree.TreeClient(player.Connection).GetTreeInfoV2Async(new Empty())).TreeInfo;

    static async Task<TreeActionReply> WaterAsync(TestPlayer player, TestPlayer owner) =>
        await new Tree.TreeClient(player.Connection).WaterV3Async(At(owner));

    static async Task<TreeActionReply> HarvestAsync(TestPlayer player, TestPlayer owner) =>
        await new Tree.TreeClient(player.Connection).HarvestV3Async(At(owner));

    /// <summary>
    /// A tree is addressed by its owner's Mycode, whoever acts on it.
    /// </summary>
    static TreeActionRequest At(TestPlayer owner) => new() { Mycode = new MycodeRequest { Mycode = owner.SignIn.Mycode } };
}
