namespace Varnel.Ostrel.Server.Tests.Events;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Daily;
using Varnel.Ostrel.Server.Events;
using Varnel.Ostrel.Server.Gifts;
using Varnel.Ostrel.Server.Money;
using static Varnel.Ostrel.Server.Tests.Shops.ShopWorld;

public sealed class TourTests
{
    const string Point = "1121-1-001-TK", Charm = "1121-1-002-TK";

    [Fact]
    public async Task Each_reward_comes_once_and_the_pass_makes_up_for_the_levels_passed()
    {
        await using var world = await StartAsync();
        var player = await world.JoinAsync();
        var tour = new EventBivarsTour.EventBivarsTourClient(player.Connection);
        Give(world, player, Point, 400);

        var free = await tour.ClaimRewardAsync(new Empty());
        Assert.Equal(new LevelInfo { Level = 3, Exp = 0, NeedExp = 200 }, free.EventInfo.LevelInfo);
        Assert.Equal(Sum(free.EventInfo.RewardList.Take(3).Select(level => level.FreeRewardList)), Sum([free.RewardList]));
        await Assert.ThrowsAsync<RpcException>(async () => await tour.ClaimRewardAsync(new Empty()));

        var passId = free.EventInfo.PassProductInfo.ProductInfo.ProductId;
        world.Server.World.Act(player.Id, call => Ware.Find(call, passId)!.OnSold!(new Charge { TakenAt = call.Now }));
        var premium = await tour.ClaimRewardAsync(new Empty());
        Assert.Equal(Sum(free.EventInfo.RewardList.Take(3).Select(level => level.PremiumRewardList)), Sum([premium.RewardList]));
        Assert.False(premium.EventInfo.CanClaimReward);
        Assert.NotNull(world.Server.World.Act(player.Id, call => Ware.Find(call, passId)!.Obstacle));

        static Dictionary<string, int> Sum(IEnumerable<RewardList> lists) =>
            lists.SelectMany(list => list.Items).GroupBy(reward => reward.ItemId)
                .ToDictionary(same => same.Key, same => same.Sum(one => one.Qty));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(-20)]
    public async Task A_pass_that_is_paid_too_late_to_claim_sends_the_rewards_reached_and_leaves_the_next_tour(int secondsAfterEnd)
    {
        await using var world = await StartAsync();
        var player = await world.JoinAsync();
        Give(world, player, Point, 450);
        var (tour, ordered) = world.Server.World.Act(player.Id, call => (Tour.Find(call).Describe(), new Charge { TakenAt = call.Now }));

        var end = DateTimeOffset.FromUnixTimeMilliseconds(tour.EndDate);
        world.Time.Now = end.AddSeconds(secondsAfterEnd);
        var gifts = world.Server.World.Act(player.Id, call =>
        {
            Ware.Find(call, tour.PassProductInfo.ProductInfo.ProductId)!.OnSold!(ordered);
            return GiftBox.Waiting(call).Select(gift => (gift.ItemId, gift.Count)).Order().ToList();
        });

        Assert.Equal([("0000-1-1-CH", 150), ("1100-1-001-TK", 1), ("1121-1-002-TK", 1)], gifts);
        world.Time.Now = end;
        Assert.False(world.Server.World.Act(player.Id, call => Tour.Find(call).HasPass));
    }

    [Fact]
    public async Task A_way_brings_points_up_to_its_daily_limit()
    {
        await using var world = await StartAsync();
        var player = await world.JoinAsync();

        Assert.Equal([30, 30, 30, 0], Enumerable.Range(0, 4).Select(_ => Earn()));
        world.Time.Now += TimeSpan.FromDays(1);
        Assert.Equal(30, Earn());

        // At the top there is nothing left to earn, nor to promise.
        Give(world, player, Point, 100_000);
        Assert.Equal(0, Earn());
        Assert.Empty(world.Server.World.Act(player.Id, call => Tour.Find(call).Routes().ToList()));

        int Earn() => world.Server.World.Act(
            player.Id, call => Tour.Find(call).Earn(BivarsTourObtainExpRouteType.ObtainTypeDailyQuest).Sum(points => points.Qty));
    }

    [Fact]
    public async Task Level_and_charm_end_with_the_month()
    {
        await using var world = await StartAsync();
        var player = await world.JoinAsync();
        Give(world, player, Point, 1000);
        Give(world, player, Charm, 1);
        Assert.Equal(15, Experience());
        Assert.Equal(15, new Profile.ProfileClient(player.Connection).LevelInfo(new()).Exp);

        world.Time.Now = DateTimeOffset.FromUnixTimeMilliseconds(Describe().EndDate);
        Assert.Equal(10, Experience());
        Assert.Equal(1, Describe().LevelInfo.Level);

        int Experience() => world.Server.World.Act(player.Id, call => call.Grow(exp: 10).ExpInfo.TotalExp);

        BivarsTourInfo Describe() => world.Server.World.Act(player.Id, call => Tour.Find(call).Describe());
    }

    [Theory]
    [InlineData("3111-1-051-F", "2月の", "ビヴァルズツアーで手に入ります")]
    [InlineData("3002-1-083-F", "2月の", "ログインボーナスで手に入ります")]
    [InlineData("3202-1-031-F", "2月の", "VIP特典で手に入ります")]
    [InlineData("3003-2-415-P", "2月1日からの", "クエストで手に入ります")]
    [InlineData("3106-1-051-F", "2月1日からの", "わくわくキャンプで手に入ります")]
    public async Task What_only_some_events_of_a_kind_bring_tells_the_next_of_them(string itemId, string next, string way)
    {
        await using var world = await StartAsync();
        var player = await world.JoinAsync();
        world.Time.Now = new(2027, 1, 31, 23, 0, 0, TimeSpan.FromHours(9));
        Assert.Equal(next + way, Way());

        world.Time.Now = world.Time.Now.AddHours(1);
        Assert.Equal(way, Way());

        string Way() => world.Server.World.Act(player.Id, call => ItemService.Describe(call, call.Item(itemId)).GetFlowMessage);
    }
}
