namespace Varnel.Ostrel.Server.Tests.Player;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

public sealed class ProfileTests
{
    [Fact]
    public async Task Others_see_the_profile_as_it_was_edited_and_no_badge_that_isnt_owned()
    {
        await using var world = await TestWorld.StartAsync();
        var (player, other) = (await world.JoinAsync(), await world.JoinAsync());
        var own = new Profile.ProfileClient(player.Connection);
        var edit = new ProfileEditRequestV3 { UserName = "ミル", AvorinName1 = "ポポ", AvorinName2 = "ルル", FruitBadgeId = TestContent.Badge };

        var refused = await Assert.ThrowsAsync<RpcException>(async () => await own.EditV3Async(edit));
        world.Server.World.Act(player.Id, call => call.Give(player.Id, [new Reward { ItemId = TestContent.Badge, Qty = 1 }], Source.Badge));
        await own.EditV3Async(edit);
        await world.RestartAsync();
        other = await world.SignInAsync(other.SignIn.Uid);
        var seen = await new Profile.ProfileClient(other.Connection).GetInfoAsync(new MycodeRequest { Mycode = player.SignIn.Mycode });

        Assert.Equal(StatusCode.FailedPrecondition, refused.StatusCode);
        Assert.Equal(("ミル", "ルル", TestContent.Badge, 1),
            (seen.UserInfo.Nickname, seen.UserInfo.AvorinInfos[1].Name, seen.UserInfo.FruitBadgeId, seen.FruitBadgeCount));
    }
}
