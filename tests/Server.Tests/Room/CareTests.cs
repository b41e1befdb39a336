/*
 * Checks how the avatars' needs are met and timed, and what the room gives besides, by calling the
 * server of a TestWorld as a player who has joined it. Calls go through gRPC clients on the
 * player's Connection, while World.Act edits stored state directly where play would take long to
 * reach it. Means ties each need to an item that meets it, and the helpers that answer a need look
 * it up there. Each test starts its own world, so the tests share only these constants. After a
 * new sign-in, clients are built again from the returned player.
 */
namespace Varnel.Ostrel.Server.Tests.Room;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.Tutorial;
using Varnel.Ostrel.Server.World;

public sealed class CareTests
{
    const string Bed = "1043-1-007-P";

    /// <summary>
    /// A need without an entry here makes the lookup throw, so a new CareType that the server may
    /// ask for must be added.
    /// </summary>
    static readonly Dictionary<CareType, string> Means = new()
    {
        [CareType.CareToilet] = "1043-1-006-P",
        [CareType.CareBath] = "1043-1-005-P",
        [CareType.CareSleep] = Bed,
        [CareType.CareFureai] = TestContent.Swing,
    };

    [Fact]
    public async Task Avatars_want_only_what_the_room_can_give()
    {
        await using var world = await TestWorld.StartAsync();
        var player = await world.JoinAsync();
        var care = new Care.CareClient(player.Connection);
        var rooms = new PotCoordination.PotCoordinationClient(player.Connection);

        Assert.DoesNotContain(CareType.CareFureai, await PlayAsync(cares: 30));

        // The swing is given first because the room is saved through the server, which refuses an
        // item that is out of stock, as the save further down shows.
        world.Server.World.Act(player.Id, call => call.Give(call.Me, [new Reward { ItemId = TestContent.Swing, Qty = 1 }], Source.Other));
        var room = (await rooms.GetPotEquipItemAndFashionCoordinateAsync(new Empty())).Pot;
        var deco = room.EquipItems.Single(item => item.Position == "DECO_LEFT");
        var before = deco.ItemId;
        deco.ItemId = TestContent.Swing;
        await rooms.SavePotEquipItemV2Async(room);
        Assert.Contains(CareType.CareFureai, await PlayAsync(cares: 30));

        while (!(await care.InfoV2Async(new Empty())).CareList.Contains(CareType.CareFureai)) await PlayAsync(cares: 1);
        // The loop above stops while a contact need is in the list, so taking the swing away must
        // change needs that are already set.
        deco.ItemId = before;
        // With no stock left the old decoration can't go back, so this save is refused and the
        // next one leaves the place empty instead.
        world.Server.World.Act(player.Id, call => call.Edit<OwnedItem>(call.Me, before).Stock = 0);
        var refused = await Assert.ThrowsAsync<RpcException>(async () => await rooms.SavePotEquipItemV2Async(room));
        Assert.Equal(StatusCode.FailedPrecondition, refused.StatusCode);
        room.EquipItems.Remove(deco);
        var needs = (await rooms.SavePotEquipItemV2Async(room)).CareInfo.CareList;
        // Sorting makes the check independent of the order in which the needs come.
        Assert.Equal([CareType.CareToilet, CareType.CareBath, CareType.CareSleep], needs.Order());

        // Meets the given number of needs one after the other and returns them in that order.
        async Task<List<CareType>> PlayAsync(int cares)
        {
            List<CareType> met = [];
            while (met.Count < cares)
            {
                var info = await care.InfoV2Async(new Empty());
                met.Add(info.CareList[info.NextCareStep]);
                var reply = await care.TakeV2Async(new ItemId { Id = Means[met[^1]] });
                // The step counts 0, 1, 2 and then 0 again: after step 2 the reply must say (2 +
                // 1) % 3 = 0, with three needs still listed.
                Assert.Equal((3, (info.NextCareStep + 1) % 3), (reply.CareList.Count, reply.NextCareStep));
                // The item is the right one for the next need, so the refusal comes from asking
                // too early and not from a wrong item.
                await Assert.ThrowsAsync<RpcException>(
                    async () => await care.TakeV2Async(new ItemId { Id = Means[reply.CareList[reply.NextCareStep]] }));
                // Makes the next need due at once, without moving the clock.
                world.Server.World.Act(player.Id, call => call.Edit<CareState>(call.Me).DueAt = call.Now);
            }
            // Pairs each need with the one after it, so a repeat is also found where one round of
            // three passes into the next.
            Assert.DoesNotContain(met.Zip(met.Skip(1)), needs => needs.First == needs.Second);
            return met;
        }
    }

    [Fact]
    public async Task The_avatars_dont_wait_for_a_clock_that_was_set_back()
    {
        await using var world = await TestWorld.StartAsync();
        // The player joins a day ahead, so the due time stored by the first care lies a day in the
        // future once the clock goes back.
        world.Time.Now += TimeSpan.FromDays(1);
        var player = await world.JoinAsync();
        await MeetNeedAsync();
        await Assert.ThrowsAsync<RpcException>(MeetNeedAsync);

        world.Time.Now -= TimeSpan.FromDays(1);
        player = await world.SignInAsync(player.SignIn.Uid);
        await MeetNeedAsync();

        // What they tell after a small correction still holds when it brings the same minute again.
        world.Time.Now -= TimeSpan.FromMinutes(1);
        // If the last care was at minute T, this asks at T - 1 and the next care comes at T + 1.
        await new Care.CareClient(player.Connection).InfoV2Async(new Empty());
        world.Time.Now += TimeSpan.FromMinutes(2);
        await MeetNeedAsync();

        // Reads the player variable at each call, so it follows the new sign-in.
        async Task MeetNeedAsync()
        {
            var care = new Care.CareClient(player.Connection);
            var info = await care.InfoV2Async(new Empty());
            await care.TakeV2Async(new ItemId { Id = Means[info.CareList[info.NextCareStep]] });
        }
    }

    [Fact]
    public async Task A_pass_refills_the_energy_once_a_day()
    {
        await using var world = await TestWorld.StartAsync();
        var player = await world.JoinAsync();
        var care = new Care.CareClient(player.Connection);
        world.Server.World.Act(player.Id, call => call.Edit<Growth>(call.Me).SpentEnergy = 95);
        await Assert.ThrowsAsync<RpcException>(async () => await care.SubscriptionRecoveryEnergyAsync(new Empty()));

        // Three days keep the pass valid after the clock moves on by one, so the last check
        // depends on the daily limit alone.
        world.Server.World.Act(player.Id, call => call.Edit<Server.Money.Pass>(call.Me, "pass").Until = call.Now + 3 * Time.Day);
        Assert.Equal(100, (await care.SubscriptionRecoveryEnergyAsync(new Empty())).ChangedEnergyInfo.Energy);
        await Assert.ThrowsAsync<RpcException>(async () => await care.SubscriptionRecoveryEnergyAsync(new Empty()));

        world.Server.World.Move(TimeSpan.FromDays(1));
        player = await world.SignInAsync(player.SignIn.Uid);
        Assert.True((await new Home.HomeClient(player.Connection).GetMyHomeInfoAsync(new Empty())).CanSubscriptionRecoveryEnergy);
    }

    [Fact]
    public async Task A_contact_item_plays_its_first_animation_once_it_is_placed_and_never_again()
    {
        await using var world = await TestWorld.StartAsync();
        var player = await world.JoinAsync();
        Assert.Equal("", await AskAsync());

        // Changes the layout directly and gives no swing to the player, so the answer follows from
        // what is placed.
        world.Server.World.Act(player.Id, call => call.Edit<RoomLayout>(call.Me).Items[0].ItemId = TestContent.Swing);
        Assert.Equal(TestContent.Swing, await AskAsync());
        Assert.Equal("", await AskAsync());

        async Task<string> AskAsync() =>
            (await new Home.HomeClient(player.Connection)
                .GetFureaiFirstAnimationInfoAsync(new() { ItemIdList = { TestContent.Swing } })).ItemId;
    }

    [Fact]
    public async Task The_bed_ends_the_first_guidance_whatever_the_avatars_want()
    {
        await using var world = await TestWorld.StartAsync();
        var player = await world.JoinAsync();
        var care = new Care.CareClient(player.Connection);
        await Assert.ThrowsAsync<RpcException>(async () => await care.TakeV2Async(new ItemId { Id = Bed }));

        // Marks the step before the bed as done; the same bed was refused just above without it.
        world.Server.World.Act(player.Id, call => call.Edit<TutorialState>(call.Me).Done.Add(TutorialFlag.FirstTutorialWater2));
        // The call is kept instead of awaited at once, because both its reply and its response
        // headers are read.
        var taken = care.TakeV2Async(new ItemId { Id = Bed });
        Assert.NotEmpty((await taken).VisibleRewardList);
        Assert.Equal("true", (await taken.ResponseHeadersAsync).GetValue("q7-tutorial"));

        Assert.True((await new Proto.Tutorial.Tutorial.TutorialClient(player.Connection).GetTutorialFlagAsync(new Empty()))
            .FlagMap["FirstTutorialCare"]);
        // With the guidance over, the bed is again refused when it isn't what is wanted.
        await Assert.ThrowsAsync<RpcException>(async () => await care.TakeV2Async(new ItemId { Id = Bed }));
    }
}
