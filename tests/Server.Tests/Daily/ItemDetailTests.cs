/*
 * Goes through the client's item table and demands that each item outside two groups of ids has a
 * text on how to get it or at least one shop.
 */
namespace Varnel.Ostrel.Server.Tests.Daily;

using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Server.Daily;

public sealed class ItemDetailTests
{
    [Fact]
    public async Task Every_item_tells_how_to_come_by_it_or_what_it_is_good_for()
    {
        await using var world = await TestWorld.StartAsync();
        var player = await world.JoinAsync();
        List<string> silent = [];
        // Names are gathered instead of asserted one by one, so a failure shows which items are
        // silent.
        world.Server.World.Act(player.Id, call => silent.AddRange(
            from item in call.Content.Table<ClientItemMstReply>().ItemList
            // Nobody owns what avatars wear underneath, and the tests' own items are for no one either.
            where !item.Id.StartsWith("0-0-", StringComparison.Ordinal) && !item.Id.StartsWith('9')
            where ItemService.Describe(call, item) is { GetFlowMessage: "", ShopList.Count: 0 }
            select item.Name));

        Assert.Empty(silent);
    }
}
