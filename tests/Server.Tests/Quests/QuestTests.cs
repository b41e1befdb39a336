/*
 * Checks how quests count, signal, reward and renew themselves. Every test gets its own world and
 * a player at level 3 from InitializeAsync. Tests change state directly in the world through Act
 * and Do, and read and claim through the gRPC services as a client would. PassAsync moves the
 * clock and signs the player in again, which replaces the shared player, so clients are made anew
 * for each use.
 */
namespace Varnel.Ostrel.Server.Tests.Quests;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Server.Quests;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.Tutorial;
using Varnel.Ostrel.Server.World;

public sealed class QuestTests : IAsyncLifetime
{
    /// <summary>
    /// Both are null only until InitializeAsync has run, which xUnit awaits before each test.
    /// </summary>
    TestWorld world = null!;
    TestPlayer player = null!;

    /// <summary>
    /// Made on each access, because the connection changes whenever PassAsync signs in again.
    /// </summary>
    Quest.QuestClient Quests => new(player.Connection);

    public async Task InitializeAsync()
    {
        world = await TestWorld.StartAsync(TestWorld.Built);
        player = await world.JoinAsync();
        Act(call =>
        {
            // Level 3 is where quests begin to signal and reward. HasOpened is set so that tests
            // see an ordinary day; those about a player's first day clear it again.
            call.Edit<Growth>(call.Me).Level = 3;
            call.Edit<QuestNews>(call.Me).HasOpened = true;
        });
    }

    public async Task DisposeAsync() => await world.DisposeAsync();

    [Fact]
    public async Task A_gain_is_signalled_and_reported_once_and_nothing_beyond_the_goal()
    {
        var care = Running(QuestCategory.Daily)[0];
        // Overshoots on purpose. With a goal of 1 this counts 6, yet both the gain and the
        // progress must read 1.
        Do(care, care.TaskCount + 5);

        Assert.Equal("true", await SignalAsync());
        var gain = Quests.Progress(new()).Progress.Single(entry => entry.QuestId == care.Id);
        Assert.Equal(care.TaskCount, gain.Diff);
        Assert.Equal(care.TaskCount, gain.Progress);
        Assert.Contains("quest_clear", Badges());

        // Counting on after the goal is no news: no signal and no progress entry.
        Do(care, 1);
        Assert.Null(await SignalAsync());
        Assert.Empty(Quests.Progress(new()).Progress);
    }

    [Fact]
    public async Task Below_their_level_quests_count_silently_and_give_nothing()
    {
        Act(call => call.Edit<Growth>(call.Me).Level = 2);
        var care = Running(QuestCategory.Daily)[0];
        Do(care);

        Assert.Null(await SignalAsync());
        Assert.Empty(Badges());
        AssertRefused(care.Id);

        // Nothing is done again here: what was counted at level 2 becomes claimable as soon as the
        // level is reached.
        Act(call => call.Edit<Growth>(call.Me).Level = 3);
        Assert.NotEmpty(Claim(care.Id).Rewards);
    }

    [Fact]
    public void A_new_player_finds_care_and_watering_since_the_guidance_counted_and_the_outfit_still_to_do()
    {
        Act(call => call.Edit<QuestNews>(call.Me).HasOpened = false);
        var known = Running(QuestCategory.Daily);
        // Without this flag the guidance isn't over. What is done meanwhile may not raise a badge.
        Act(call => call.Edit<TutorialState>(call.Me).Done.Remove(TutorialFlag.FirstTutorialMyPot));
        known[..3].ForEach(quest => Do(quest));
        Assert.Empty(Badges());
        Act(call => call.Edit<TutorialState>(call.Me).Done.Add(TutorialFlag.FirstTutorialMyPot));
        known[..3].ForEach(quest => Do(quest));
        var first = Daily().ToList();
        // The three quests were done twice, but before the list is first opened only care and
        // watering keep their count. The outfit stays at 0, and the fourth quest, which counts the
        // other three, stands at 2.
        Assert.Equal([1, known[1].TaskCount, 0, 2], first.Select(quest => quest.Progress));
        Assert.Equal(known.Select(quest => quest.Id), first.Select(quest => quest.QuestId));

        // Now that the list has been opened, the outfit counts like the others.
        known[..3].ForEach(quest => Do(quest));
        Assert.DoesNotContain(Daily(), quest => quest.Progress == 0);

        IEnumerable<QuestProgress> Daily() => Quests.ProgressList(new() { Categories = { QuestCategory.Daily } }).Progress;
    }

    [Fact]
    public async Task Nobody_is_asked_for_fruit_on_their_first_day()
    {
        var others = new List<QuestTask>();
        for (var day = 0; day < 8; day++)
        {
            // Taken before HasOpened is cleared, so this gathers what ordinary days ask for. The
            // last assertion finds fruit among it, without which its absence on a first day would
            // prove nothing.
            others.AddRange(Running(QuestCategory.Daily).Select(quest => quest.Task));
            Act(call => call.Edit<QuestNews>(call.Me).HasOpened = false);
            Assert.Equal(4, List(QuestCategory.Daily).Count);
            Assert.DoesNotContain(Running(QuestCategory.Daily), quest => quest.Task.ToString().Contains("Harvest"));
            await PassAsync(days: 1);
        }
        Assert.Contains(QuestTask.LikeFruitsHarvest, others);
    }

    [Fact]
    public void A_reward_comes_once_and_only_for_a_cleared_quest()
    {
        var care = Running(QuestCategory.Daily)[0];
        // The balance is read before the refused claims, so the sum at the end also shows that
        // they paid nothing.
        var before = Act(call => call.Get<Wallet>(call.Me).Zorido);
        AssertRefused(care.Id);
        AssertRefused("no such quest");

        Do(care);
        Assert.Equal(care.Rewards, Claim(care.Id).Rewards);
        AssertRefused(care.Id);
        Assert.Equal(before + care.Rewards[0].Qty, Act(call => call.Get<Wallet>(call.Me).Zorido));
        Assert.Equal(QuestStatus.Rewarded, List(QuestCategory.Daily)[0].Status);
    }

    [Fact]
    public void Whoever_has_claimed_a_reward_meets_no_guide_to_the_quests()
    {
        Act(call => call.Edit<TutorialState>(call.Me).Done.Clear());
        var care = Running(QuestCategory.Daily)[0];
        Do(care);
        // Clearing a quest isn't enough to mark the guide as done; only the claim is.
        Assert.DoesNotContain(TutorialFlag.FirstQuest, Act(call => call.Get<TutorialState>(call.Me).Done));

        Claim(care.Id);
        Assert.Contains(TutorialFlag.FirstQuest, Act(call => call.Get<TutorialState>(call.Me).Done));
    }

    [Fact]
    public async Task Each_day_has_three_fresh_quests_and_a_bonus_that_is_larger_at_weekends()
    {
        // Eight days in a row include every weekday, so both kinds of bonus occur whatever day the
        // world starts on.
        for (var day = 0; day < 8; day++)
        {
            var quests = Running(QuestCategory.Daily);
            var today = Act(call => call.Today);
            Assert.Equal(4, quests.Count);
            Assert.All(List(QuestCategory.Daily), entry => Assert.Equal(0, entry.Progress));
            Assert.All(List(QuestCategory.Daily), entry => Assert.Equal(Time.StartOf(today.AddDays(1)), entry.EndTime));

            quests[..2].ForEach(quest => Do(quest));
            // The fourth quest is the bonus and needs the other three: refused after two, it can
            // be claimed after the third.
            AssertRefused(quests[3].Id);
            Do(quests[2]);
            Assert.Equal(today.DayOfWeek is DayOfWeek.Saturday or DayOfWeek.Sunday ? 2 : 1, Claim(quests[3].Id).Rewards.Count);

            await PassAsync(days: 1);
            // This quest was cleared but not claimed, and its reward lapses with the day.
            AssertRefused(quests[0].Id);
        }
    }

    [Fact]
    public async Task A_special_quest_counts_its_ordinary_twin_and_its_own_fruit_and_begins_anew_in_its_next_run()
    {
        Act(call => call.Count(QuestTask.Harvest, details: ["1050-1-008-FR"]));
        Act(call => call.Count(QuestTask.Harvest, 2, details: ["1050-1-001-FR"]));
        // One fruit of the first kind and two of the second: the harvest quest counts all 3, the
        // other only the 2 of its own fruit.
        Assert.Equal(3, CountOf("special:ORCHARD_HARVEST"));
        Assert.Equal(2, CountOf("special:ORCHARD_HEART"));
        Claim("special:ORCHARD_HEART");
        Act(call => call.Count(QuestTask.Harvest, 3, details: ["1050-1-008-FR"]));
        var first = Assert.Single(Claim("special:ORCHARD_HARVEST").Rewards);

        // 28 days lead into the next run, where counts start from 0 and the same quest id carries
        // another reward.
        await PassAsync(days: 28);
        Assert.Equal(0, CountOf("special:ORCHARD_HEART"));
        Act(call => call.Count(QuestTask.Harvest, 2, details: ["1050-1-008-FR"]));
        Assert.Equal(0, CountOf("special:ORCHARD_HEART"));
        // Together with the 2 above this makes 6, as many as the first run had when its reward was
        // claimed.
        Act(call => call.Count(QuestTask.Harvest, 4, details: ["1050-1-008-FR"]));
        Assert.NotEqual(first.ItemId, Assert.Single(Claim("special:ORCHARD_HARVEST").Rewards).ItemId);

        int CountOf(string id) => List(QuestCategory.Special).Single(entry => entry.QuestId == id).Progress;
    }

    [Fact]
    public async Task Who_has_all_badges_is_only_shown_the_quest_for_a_new_one_if_the_last_has_cleared_it()
    {
        // Moves to a time at which the badge quest is running.
        await PassAsync(days: 20);
        // Several trees may share a badge, so one tree is kept for each.
        var trees = Act(call => call.Content.Trees.DistinctBy(tree => tree.BadgeId).ToList());
        Act(call => call.Give(call.Me, trees.Skip(1).Select(tree => new Reward { ItemId = tree.BadgeId, Qty = 1 }), Source.Badge));
        Act(call => call.Give(call.Me, [new() { ItemId = trees[0].FruitId, Qty = trees[0].NeedFruit }], Source.Harvest));
        // All badges but one were given; the last is made from fruit through the service, and that
        // clears the quest.
        new Fruits.FruitsClient(player.Connection).CreateFruitBadge(new() { FruitId = trees[0].FruitId });
        Assert.NotEmpty(Claim("special:STARLIGHT_BADGE").Rewards);
        // The player now owns all badges, but the quest stays listed because this run's was
        // cleared. A run later it can't be cleared any more, and 3 remain.
        Assert.Equal(4, List(QuestCategory.Special).Count);

        await PassAsync(days: 28);
        Assert.Equal(3, List(QuestCategory.Special).Count);
    }

    [Fact]
    public void The_first_missions_open_one_feature_after_another_and_remember_what_was_done_before()
    {
        QuestTask[] order =
        [
            QuestTask.FriendRequest, QuestTask.WishlistRegister, QuestTask.PeloranotePost, QuestTask.GiftSend,
            QuestTask.CoordinateSaveFashion, QuestTask.VisitHarvest, QuestTask.OwnBadge,
        ];
        // Everything is done in advance, while only the first mission is open. The second is still
        // refused, since a mission opens only when the one before it has been claimed.
        foreach (var task in order) Act(call => call.Count(task));
        AssertRefused("mission:TUTORIAL_02");

        foreach (var (index, task) in order.Index())
        {
            Assert.Equal(index + 1, new Home.HomeClient(player.Connection).GetMyHomeInfo(new()).QuestProgress.QuenletMasterStatus);
            // At index 2, for example, the status is 3 and exactly the first three features are
            // open. Claiming mission 3 then opens the fourth.
            Assert.Equal(order[..(index + 1)], order.Where(each => Act(call => FirstMissions.HaveOpened(call, each))));
            Assert.Equal(task, Running(QuestCategory.Mission)[0].Task);

            var reply = Claim($"mission:TUTORIAL_0{index + 1}");
            // Only the last mission's reply has a picture, and only its rewards include the
            // ticket.
            Assert.Equal(task == order[^1], reply.ImageUrl != "");
            var types = reply.Rewards.Select(reward => Act(call => call.Item(reward.ItemId)).Type);
            Assert.Equal(task == order[^1], types.Contains(ItemType.PeloraTreeTicket));
        }
    }

    [Fact]
    public async Task Coming_home_counts_each_day_once_and_reports_a_mission_only_when_it_is_cleared()
    {
        var reported = new List<string>();
        for (var day = 1; day <= 3; day++)
        {
            for (var arrival = 0; arrival < 2; arrival++)
            {
                var home = new Home.HomeClient(player.Connection).GetMyHomeInfo(new());
                reported.AddRange(home.QuestProgress.Progress.Where(entry => entry.QuestId.Contains("LOGIN")).Select(_ => $"day {day}"));
                // The badge comes with the first arrival of a day. It is removed after each
                // arrival, so it would show at the second only if that had raised it again.
                Assert.Equal(arrival == 0, home.Notice.NoticeList.Any(badge => badge.Key == "quest"));
                new Notice.NoticeClient(player.Connection).Remove(new() { Keys = { "quest" } });
            }
            await PassAsync(days: 1);
        }
        // One entry for six arrivals: the first two days pass unreported, and the third is
        // reported at only one of its two arrivals.
        Assert.Equal(["day 3"], reported);
    }

    [Fact]
    public void A_second_copy_adds_nothing_to_a_collection()
    {
        var before = Collected();
        // Makes four copies in two gifts, yet the collection may grow by only 1.
        for (var i = 0; i < 2; i++) Act(call => call.Give(call.Me, [new() { ItemId = "3001-1-081-F", Qty = 2 }], Source.Other));
        Assert.Equal(before + 1, Collected());

        int Collected() => Act(call => call.Get<TaskCounts>(call.Me).Ever(QuestTask.ItemCountFashion));
    }

    [Fact]
    public void A_new_player_owns_what_each_daily_quest_of_a_colour_asks_for()
    {
        var owned = Act(call => call.All<OwnedItem>(call.Me).Select(item => call.Item(item.Id)).ToList());
        var quests = Act(call => call.Content.All<QuestSet>().SelectMany(set => set.Quests).ToList());

        // Reads every quest set, not just those running today, since a player may join on any day.
        // Only these four types can fulfil a dress-up quest here.
        Assert.All(quests.Where(quest => quest.Task == QuestTask.DressupWithColorItem), quest => Assert.Contains(owned, item =>
            item.Type is ItemType.Tops or ItemType.Bottoms or ItemType.Onepiece or ItemType.Shoes
            && item.Colors.Contains(quest.TaskDetail)));
        Assert.All(quests.Where(quest => quest.Task == QuestTask.PotLayoutWithColorItem), quest => Assert.Contains(owned, item =>
            item.Category == ItemCategory.Pot && item.Colors.Contains(quest.TaskDetail)));
    }

    [Theory]
    [InlineData(false, 0, 0, 1)]
    [InlineData(true, 8, 1, 0)]
    public async Task Dressing_tells_matching_and_recent_clothes_apart(bool alike, int days, int matching, int recent)
    {
        // With 0 days this only signs in again.
        await PassAsync(days);
        var outfits = Act(call => call.Get<Outfits>(call.Me));
        var second = alike ? outfits.First : outfits.Second;
        // Cloned, so that the two coordinates are separate objects even when both come from the
        // first outfit.
        Act(call => Equipment.Dress(call, new() { Coordinate1 = second.Clone(), Coordinate2 = outfits.First.Clone() }));

        var counts = Act(call => call.Get<TaskCounts>(call.Me));
        Assert.Equal(matching, counts.Ever(QuestTask.MatchingDressup));
        Assert.Equal(recent, counts.Ever(QuestTask.DressupWithRecentlyItem));
    }

    [Fact]
    public void Both_outfits_are_completed_whatever_has_changed()
    {
        // Both outfits are sent empty, and the server must still fill in at least the shoes.
        Act(call => Equipment.Dress(call, new() { Coordinate1 = new(), Coordinate2 = new() }));
        var outfits = Act(call => call.Get<Outfits>(call.Me));
        Assert.All([outfits.First, outfits.Second], outfit => Assert.NotNull(outfit.Wearing?.Shoes));
    }

    [Fact]
    public void Only_a_change_of_clothes_or_furniture_counts()
    {
        var rooms = new PotCoordination.PotCoordinationClient(player.Connection);
        var room = rooms.GetPotEquipItemList(new());
        var (first, second) = Act(call => (call.Get<Outfits>(call.Me).First.Clone(), call.Get<Outfits>(call.Me).Second.Clone()));
        // Saves what is there already, so neither count may move.
        Save();
        Assert.Equal((0, 0), Counts());

        // One piece of furniture goes and the avatars swap clothes, so a single save changes both
        // room and outfits, and each counts once.
        room.EquipItems.Remove(room.EquipItems.First(item => item.Position != "TREE"));
        (first, second) = (second, first);
        Save();
        Assert.Equal((1, 1), Counts());

        void Save()
        {
            rooms.SavePotEquipItemV2(room);
            Act(call => Equipment.Dress(call, new() { Coordinate1 = first.Clone(), Coordinate2 = second.Clone() }));
        }

        (int, int) Counts() => Act(call =>
            (call.Get<TaskCounts>(call.Me).Ever(QuestTask.PotLayout), call.Get<TaskCounts>(call.Me).Ever(QuestTask.Dressup)));
    }

    /// <summary>
    /// Runs the body inside the server's world on the player's behalf, without gRPC.
    /// </summary>
    T Act<T>(Func<Call, T> body) => world.Server.World.Act(player.Id, body);

    /// <summary>
    /// Lets a body without a result use the method above; the returned value is of no interest.
    /// </summary>
    void Act(Action<Call> body) => Act(call =>
    {
        body(call);
        return true;
    });

    /// <summary>
    /// Counts the quest's task and detail, not the quest itself, so other quests with the same task
    /// gain too. By default it counts just enough to reach the goal from 0.
    /// </summary>
    void Do(QuestMasterItem quest, int? times = null) => Act(call => call.Count(quest.Task, times ?? quest.TaskCount, [quest.TaskDetail]));

    /// <summary>
    /// Asks the board directly, without the service call that a client makes to open its list. The
    /// list is built inside Act, while the call is in progress. Tests rely on the order of daily
    /// quests: care first, the bonus fourth.
    /// </summary>
    List<QuestMasterItem> Running(QuestCategory category) =>
        Act(call => QuestBoard.Running(call).Select(quest => quest.Master).Where(quest => quest.Category == category).ToList());

    IList<QuestProgress> List(QuestCategory category) => Quests.ProgressList(new() { Categories = { category } }).Progress;

    QuestAchievementReply Claim(string id) => Quests.Achievement(new() { QuestId = id });

    /// <summary>
    /// An unknown quest, one not cleared and one already claimed are all refused with the same
    /// code.
    /// </summary>
    void AssertRefused(string id) => Assert.Equal(StatusCode.FailedPrecondition, Assert.Throws<RpcException>(() => Claim(id)).StatusCode);

    IEnumerable<string> Badges() => new Notice.NoticeClient(player.Connection).GetList(new()).NoticeList.Select(badge => badge.Key);

    /// <summary>
    /// The signal travels in the headers of an ordinary reply; null means that there was none.
    /// </summary>
    async Task<string?> SignalAsync() =>
        (await new User.UserClient(player.Connection).GetUserInfoAsync(new Empty()).ResponseHeadersAsync).GetValue(Signal.Quest);

    async Task PassAsync(int days)
    {
        // The clock moves before the sign-in, so that the player arrives on the new day.
        world.Time.Now += TimeSpan.FromDays(days);
        player = await world.SignInAsync(player.SignIn.Uid);
    }
}
