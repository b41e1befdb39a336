namespace Varnel.Ostrel.Server.Tests.Daily;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

public sealed class WishTests
{
    [Fact]
    public async Task A_wish_that_comes_true_is_announced_once_and_never_by_the_notices_themselves()
    {
        await using var world = await TestWorld.StartAsync();
        var player = await world.JoinAsync();
        var (wishes, notices) = (new WishList.WishListClient(player.Connection), new Notice.NoticeClient(player.Connection));
        await wishes.RegistAsync(new ItemActionRequest { ItemId = TestContent.HairSet });

        world.Server.World.Act(
            player.Id, call => call.Give(player.Id, [new Reward { ItemId = TestContent.BackHair, Qty = 1 }], Source.Gift));
        var list = notices.GetListAsync(new Empty());
        var signals = new List<string?> { await Signal(list) };
        for (var i = 0; i < 2; i++) signals.Add(await Signal(wishes.AllListAsync(new ItemListRequest { Mycode = player.SignIn.Mycode })));

        Assert.Equal("wish_get", Assert.Single((await list).NoticeList).Key);
        Assert.Equal([null, "true", null], signals);

        static async Task<string?> Signal<T>(AsyncUnaryCall<T> call) => (await call.ResponseHeadersAsync).GetValue("q7-notice");
    }

    [Fact]
    public async Task The_detail_of_a_hair_part_counts_all_who_wish_for_its_set()
    {
        await using var world = await TestWorld.StartAsync();
        var player = await world.JoinAsync();
        var items = new Item.ItemClient(player.Connection);
        foreach (var wisher in new[] { player, await world.JoinAsync() })
            await new WishList.WishListClient(wisher.Connection).RegistAsync(new ItemActionRequest { ItemId = TestContent.HairSet });

        Assert.Equal(2, (await items.GetDetailInfoAsync(new ItemId { Id = TestContent.BackHair })).WishCount);
        Assert.Equal(0, (await items.GetDetailInfoAsync(new ItemId { Id = TestContent.Hat })).WishCount);
    }

    [Fact]
    public async Task A_full_wish_list_refuses_until_an_item_raises_its_limit()
    {
        await using var world = await TestWorld.StartAsync();
        var player = await world.JoinAsync();
        var wishes = new WishList.WishListClient(player.Connection);
        world.Server.World.Act(player.Id, call =>
        {
            var marks = call.Edit<Varnel.Ostrel.Server.Daily.ItemMarks>(player.Id);
            for (var i = 0; i < call.Rules.Limits.WishListMax; i++) marks.Wishes.Add(new ItemInfo { ItemId = $"old-{i}" });
        });

        var refused = await Assert.ThrowsAsync<RpcException>(
            async () => await wishes.RegistAsync(new ItemActionRequest { ItemId = TestContent.Hat }));
        world.Server.World.Act(
            player.Id, call => call.Give(player.Id, [new Reward { ItemId = TestContent.MoreWishes, Qty = 1 }], Source.Shop));
        await wishes.RegistAsync(new ItemActionRequest { ItemId = TestContent.Hat });

        Assert.Equal(StatusCode.FailedPrecondition, refused.StatusCode);
    }
}
