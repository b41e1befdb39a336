/*
 * Edits and reads profiles over gRPC, as their owner and as another player. The tests cover
 * ownership of the badge shown, the filter for unsuitable words and the level whose bonus is
 * featured. Where the service offers no way to prepare a state, such as a badge or a level, they
 * set it directly in the server's world.
 */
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

        // The same edit is sent twice, so that only the badge given in between can explain why the
        // second is accepted.
        var refused = await Assert.ThrowsAsync<RpcException>(async () => await own.EditV3Async(edit));
        world.Server.World.Act(player.Id, call => call.Give(player.Id, [new Reward { ItemId = TestContent.Badge, Qty = 1 }], Source.Badge));
        await own.EditV3Async(edit);
        // What the other player reads after a restart must come from saved data. The restart calls
        // for a new sign-in, while the edited player is needed only for the Mycode.
        await world.RestartAsync();
        other = await world.SignInAsync(other.SignIn.Uid);
        var seen = await new Profile.ProfileClient(other.Connection).GetInfoAsync(new MycodeRequest { Mycode = player.SignIn.Mycode });

        Assert.Equal(StatusCode.FailedPrecondition, refused.StatusCode);
        Assert.Equal(("ミル", "ルル", TestContent.Badge, 1),
            (seen.UserInfo.Nickname, seen.UserInfo.AvorinInfos[1].Name, seen.UserInfo.FruitBadgeId, seen.FruitBadgeCount));
    }

    [Theory]
    [InlineData("おはなしねこ", true)]
    [InlineData("もう消えろよ", false)]
    [InlineData("HTTP://a.jp", false)]
    public async Task Unsuitable_words_pass_neither_the_checks_nor_an_edit_that_skips_them(string text, bool isAllowed)
    {
        await using var world = await TestWorld.StartAsync();
        var profile = new Profile.ProfileClient((await world.JoinAsync()).Connection);
        var edit = new ProfileEditRequestV3 { UserName = "ミル", AvorinName1 = "ポポ", AvorinName2 = "ルル", WelcomeMessage = text };

        var refusal = await Record.ExceptionAsync(async () => await profile.EditV3Async(edit));

        // Without a refusal the exception is null, and so is the status code, which is what
        // allowed text expects.
        Assert.Equal(isAllowed ? null : StatusCode.FailedPrecondition, (refusal as RpcException)?.StatusCode);
        Assert.Equal(isAllowed, (await profile.CheckNameAsync(new CheckNameRequest { Name = text })).Ok);
        Assert.Equal(isAllowed, (await profile.CheckTextAsync(new CheckTextRequest { Text = text })).Ok);
    }

    [Fact]
    public async Task The_featured_level_lies_beyond_the_next_whose_own_bonus_is_listed_already()
    {
        await using var world = await TestWorld.StartAsync();
        var player = await world.JoinAsync();
        // Sorted, because the checks below take special[0] as the lowest special level and
        // special[^1] as the highest.
        var special = world.Server.World.Act(player.Id, call => call.Rules.Of<LevelRules>().Special.Keys.Order().ToList());

        Assert.Equal((special[0], special[0]), (FeaturedAt(1), FeaturedAt(special[0] - 2)));
        // The featured level is the lowest special one above level + 1. If special[0] were 10,
        // level 8 would feature 10, but level 9 already has 10 as its next and features
        // special[1]. Just below the highest nothing is left, which gives 0.
        Assert.Equal((special[1], 0), (FeaturedAt(special[0] - 1), FeaturedAt(special[^1] - 1)));

        int FeaturedAt(int level)
        {
            world.Server.World.Act(player.Id, call => call.Edit<Growth>(call.Me).Level = level);
            return new Profile.ProfileClient(player.Connection).LevelInfo(new()).PickupLv;
        }
    }
}
