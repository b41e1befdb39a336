/*
 * Follows a reward link twice and an unknown one once, then reads the player's gifts directly from
 * the world. The repeat must pass without an error and without a second present.
 */
namespace Varnel.Ostrel.Server.Tests.Daily;

using Grpc.Core;
using Varnel.Ostrel.Proto.LinkReward;
using Varnel.Ostrel.Server.Daily;
using Varnel.Ostrel.Server.Gifts;

public sealed class LinkRewardTests
{
    [Fact]
    public async Task A_link_gives_its_present_once_however_often_it_is_followed()
    {
        await using var world = await TestWorld.StartAsync();
        var player = await world.JoinAsync();
        var links = new LinkReward.LinkRewardClient(player.Connection);
        var (id, present) = world.Server.World.Rules.Of<LinkRewardRules>().Presents.First();

        // Neither round may throw: a repeated link is accepted, not refused.
        for (var i = 0; i < 2; i++) await links.SendAsync(new() { LinkRewardId = id });
        var refusal = await Assert.ThrowsAsync<RpcException>(() => links.SendAsync(new() { LinkRewardId = "unknown" }).ResponseAsync);

        var gifts = world.Server.World.Act(player.Id, call => call.All<Gift>(player.Id));
        // The whole lists are compared, so goods given twice would make the second one too long.
        Assert.Equal(present.Goods.Select(goods => goods.ItemId), gifts.Select(gift => gift.ItemId));
        Assert.Equal(StatusCode.FailedPrecondition, refusal.StatusCode);
    }
}
