/*
 * Gives a player items from two sources, then follows the history's cursor over gRPC and checks
 * that the filtered entries come newest first, without gaps or repeats.
 */
namespace Varnel.Ostrel.Server.Tests.Player;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

public sealed class BagTests
{
    [Fact]
    public async Task The_history_goes_back_page_by_page_to_its_beginning()
    {
        await using var world = await TestWorld.StartAsync();
        var player = await world.JoinAsync();
        world.Server.World.Act(player.Id, call =>
        {
            // Even amounts come from the gacha and odd ones from the shop, so the filter below
            // leaves 35 entries: 2, 4 and so on up to 70.
            for (var i = 1; i <= 70; i++)
                call.Give(player.Id, [new Reward { ItemId = TestContent.Hat, Qty = i }], i % 2 == 0 ? Source.Gacha : Source.Shop);
        });
        var items = new UserItemEntity.UserItemEntityClient(player.Connection);
        var request = new HistoryRequest
        {
            Category = ItemHistoryCategory.Item,
            SearchType = ItemHistorySearchType.Get,
            GetItemType = ItemHistoryGetFilterType.GetGacha,
        };

        var amounts = new List<int>();
        do
        {
            var page = await items.GetHistoryAsync(request);
            amounts.AddRange(page.List.Select(entry => entry.Qty));
            // The cursor moves on to older entries; an empty one ends the loop.
            request.LastId = page.LastId;
        }
        while (request.LastId != "");

        // i = 1 gives 70 and i = 35 gives 2.
        Assert.Equal(Enumerable.Range(1, 35).Select(i => 72 - 2 * i), amounts);
    }
}
