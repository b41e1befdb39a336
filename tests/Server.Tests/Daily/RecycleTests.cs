/*
 * Sells spare items through the recycling call and compares a player's stock and Zorido before and
 * after. Each test starts from a player with three more copies of four items, whose two avatars
 * wear the same front hair. A good sale must change just what was sold, and a sale with one bad
 * row must change nothing.
 */
namespace Varnel.Ostrel.Server.Tests.Daily;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.World;
using static TestContent;

public sealed class RecycleTests
{
    [Fact]
    public async Task Spare_copies_are_paid_by_rarity_and_enter_the_history()
    {
        await using var world = await TestWorld.StartAsync();
        var player = await JoinWithSparesAsync(world);
        var before = Books(world, player);

        await SellAsync(player, (Hat, 2), (HairSet, 1));

        // Two hats and one hair set bring 90 in all; of three copies each, one hat and two hair
        // sets remain.
        Assert.Equal(before with { Hats = 1, HairSets = 2, Zorido = before.Zorido + 90 }, Books(world, player));
        var history = await new UserItemEntity.UserItemEntityClient(player.Connection)
            .GetHistoryAsync(new HistoryRequest { Category = ItemHistoryCategory.Zorido, SearchType = ItemHistorySearchType.Get });
        Assert.StartsWith("90ziv", history.List[0].SubTitle);
    }

    /// <summary>
    /// Each bad row follows a good one, (Hat, 1), so a sale carried out row by row would show in
    /// the books. Of three hair sets only one can go, as two avatars wear a part: selling 1 passes
    /// above and 2 is refused here.
    /// </summary>
    [Theory]
    [InlineData(Hat, 1)] // named twice
    [InlineData(Shirt, 0)]
    [InlineData(Shirt, -1)]
    [InlineData(Shirt, 3)] // the last copy
    [InlineData(HairSet, 2)] // both avatars wear a part of it
    [InlineData(Badge, 1)]
    [InlineData("unknown", 1)]
    public async Task One_bad_row_refuses_the_whole_sale(string itemId, int count)
    {
        await using var world = await TestWorld.StartAsync();
        var player = await JoinWithSparesAsync(world);
        var before = Books(world, player);

        var refusal = await Assert.ThrowsAsync<RpcException>(() => SellAsync(player, (Hat, 1), (itemId, count)));

        Assert.Equal(StatusCode.FailedPrecondition, refusal.StatusCode);
        Assert.Equal(before, Books(world, player));
    }

    static async Task<TestPlayer> JoinWithSparesAsync(TestWorld world)
    {
        var player = await world.JoinAsync();
        world.Server.World.Act(player.Id, call =>
        {
            var outfits = call.Edit<Outfits>(player.Id);
            // Both avatars wear it, so that two hair sets are bound and not spare.
            outfits.First.Complete().Wearing.FrontHair.Id = FrontHair;
            outfits.Second.Complete().Wearing.FrontHair.Id = FrontHair;
            return call.Give(
                player.Id, new[] { Hat, Shirt, HairSet, Badge }.Select(id => new Reward { ItemId = id, Qty = 3 }), Source.Gacha);
        });
        return player;
    }

    static async Task SellAsync(TestPlayer player, params (string Id, int Count)[] rows) =>
        await new Recycle.RecycleClient(player.Connection)
            .SellAsync(new RecycleSellRequest { ItemList = { rows.Select(row => new SellItem { ItemId = row.Id, Qty = row.Count }) } });

    static Holdings Books(TestWorld world, TestPlayer player) => world.Server.World.Act(player.Id, call => new Holdings(
        call.Get<OwnedItem>(player.Id, Hat).Stock, call.Get<OwnedItem>(player.Id, HairSet).Stock, call.Get<Wallet>(player.Id).Zorido));

    /// <summary>
    /// A record, so that two readings compare by value and "with" can state the expected change.
    /// </summary>
    sealed record Holdings(int Hats, int HairSets, long Zorido);
}
