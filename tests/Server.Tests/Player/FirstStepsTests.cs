/*
 * Plays the tutorial through its gRPC client and looks into the server's world to see what the
 * player then owns and has counted. One test saves every pair of looks and every room on offer.
 * The other waters and harvests in the order of the tutorial's flags, where each step depends on
 * the one before. Both begin with a player whose tutorial is still to be done.
 */
namespace Varnel.Ostrel.Server.Tests.Player;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Tutorial;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.Tests.Shops;
using Varnel.Ostrel.Server.World;
using static Varnel.Ostrel.Proto.TutorialFlag;
using TutorialClient = Varnel.Ostrel.Proto.Tutorial.Tutorial.TutorialClient;

public sealed class FirstStepsTests
{
    [Fact]
    public async Task A_new_player_can_choose_any_looks_and_any_room_and_owns_all_three_trees()
    {
        await using var world = await ShopWorld.StartAsync(NewPlayer.Tutorial);
        var player = await world.JoinAsync();
        var client = new TutorialClient(player.Connection);
        var looks = await client.GetTutorialFashionPresetV2Async(new Empty());
        var rooms = (await client.GetTutorialPotPresetAsync(new Empty())).PresetList;

        // Pairs each look of the first list with each of the second, since both avatars draw on
        // the same stock: a pair can fall short where either look alone would not.
        foreach (var (first, second) in looks.PresetList1.SelectMany(_ => looks.PresetList2, (one, other) => (one.Coord, other.Coord)))
        {
            await client.SelectedTutorialFashionPresetAsync(new CoordinateParameter { Coordinate1 = first, Coordinate2 = second });
            // An empty list means that no worn item is used more often than the player owns it.
            Assert.Empty(world.Server.World.Act(player.Id, call => first.WornIds().Where(id => IsShort(call, id)).ToList()));
        }
        foreach (var room in rooms)
        {
            await new PotCoordination.PotCoordinationClient(player.Connection).SavePotEquipItemV2Async(room);
            Assert.NotEmpty(world.Server.World.Act(player.Id, call => call.Get<RoomLayout>(call.Me).ItemIn(ItemType.Bed)));
        }
        // Saving several rooms with different trees must not pass for replanting, which quests
        // count.
        Assert.Equal(0, world.Server.World.Act(player.Id, call => call.Get<TaskCounts>(call.Me).Ever(QuestTask.TreeReplant)));
        var trees = rooms.Select(room => new RoomLayout { Items = [.. room.EquipItems] }.ItemIn(ItemType.Tree)).ToList();
        Assert.Distinct(trees);
        // FindAll keeps the order, so the lists are equal only if the player has the tree of each
        // room, not just that of the room saved last.
        Assert.Equal(trees, world.Server.World.Act(player.Id, call => trees.FindAll(tree => Equipment.Has(call, tree))));

        // Stock is kept per set, so the worn item is first traced to its set. An item in use twice
        // with a stock of 1 is short.
        static bool IsShort(Call call, string id) =>
            Equipment.CountOf(call, call.Me, id) > call.Get<OwnedItem>(call.Me, call.Content.SetOf(call.Item(id)).Id).Stock;
    }

    [Fact]
    public async Task The_three_waterings_go_as_the_narration_says_and_count_once()
    {
        await using var world = await ShopWorld.StartAsync(NewPlayer.Tutorial);
        var player = await world.JoinAsync();
        var client = new TutorialClient(player.Connection);
        var own = world.Server.World.Act(player.Id, call => call.Describe(call.Me).Mycode);
        var host = (await client.GetTutorialVisitorMycodeAsync(new() { Phase = 1 })).Mycode;

        // A flag is tied to its step and to whose tree is watered: the care flag doesn't water,
        // and the host's tree refuses the flag for one's own. Neither refusal may use up the step
        // that follows.
        await Assert.ThrowsAsync<RpcException>(() => WaterAsync(own, FirstTutorialCare));
        await Assert.ThrowsAsync<RpcException>(() => WaterAsync(host, FirstTutorialWater));
        Assert.Null((await WaterAsync(own, FirstTutorialWater)).TreeInfo.FruitsInfo);
        Assert.Contains((await WaterAsync(host, FirstTutorialWaterOthers)).HiddenRewardList, found => found.ItemId == Wallet.VoziId);
        // Only the second watering of the own tree brings fruit that can be harvested; after the
        // first, FruitsInfo is still unset.
        Assert.True((await WaterAsync(own, FirstTutorialWater2)).TreeInfo.FruitsInfo.Harvestable);

        // Repeating the last watering succeeds but brings no growth and no hidden reward. Its
        // reply still describes the tree, and so names the fruit that the harvest must yield.
        var again = await WaterAsync(own, FirstTutorialWater2);
        Assert.Null(again.GrowthInfo);
        Assert.Empty(again.HiddenRewardList);
        var harvest = await client.TutorialHarvestAsync(Tree(own));
        Assert.Contains(harvest.VisibleRewardList, fruit => fruit.ItemId == again.TreeInfo.FruitsInfo.ItemId && fruit.Qty == 5);
        Assert.False((await client.GetTutorialTreeInfoAsync(new() { State = 2 })).TreeInfo.Waterable);

        static TreeActionRequest Tree(string mycode) => new() { Mycode = new() { Mycode = mycode } };

        Task<TreeActionReply> WaterAsync(string mycode, TutorialFlag flag) =>
            client.TutorialWaterAsync(new TutorialWaterRequest { TreeActionRequest = Tree(mycode), Flag = flag }).ResponseAsync;
    }
}
