/*
 * Changes a player's push settings, tries a bad change, closes the market by rule, and reads the
 * settings back. One message object serves as both the request and the expected answer.
 */
namespace Varnel.Ostrel.Server.Tests.Daily;

using Varnel.Ostrel.Proto;

public sealed class PushSettingTests
{
    [Fact]
    public async Task Switches_and_quiet_hours_are_kept_and_a_closed_market_has_no_switch()
    {
        await using var world = await TestWorld.StartAsync();
        var player = await world.JoinAsync();
        var settings = new PushSetting.PushSettingClient(player.Connection);
        var wanted = await settings.GetPushSettingAsync(new Empty());
        Assert.Empty(wanted.HiddenTypeList);

        wanted.PushTypeMap["CARE"] = false;
        wanted.BlockStartAtHr = 19;
        wanted.BlockStartAtMin = 20;
        await settings.UpdatePushSettingAsync(wanted);
        // The bad minute goes into a copy, so the final comparison also proves that the refused
        // update stored nothing.
        Refusals.Refused(() => settings.UpdatePushSetting(new(wanted) { BlockStartAtMin = 25 }));
        world.Server.World.ChangeRule("market.isOpen", "false");

        // Only the expectation changes here; the server must add the hidden type by itself.
        wanted.HiddenTypeList.Add(PushType.EventFleaMarket);
        Assert.Equal(wanted, await settings.GetPushSettingAsync(new Empty()));
    }
}
