namespace Varnel.Ostrel.Server.Tests.Shops;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>The built content on the Wednesday of the scripts, and players with something to spend.</summary>
static class ShopWorld
{
    /// <summary>A Wednesday on which the summer festival's gacha runs, and the last day of the rain's.</summary>
    public static readonly DateTimeOffset Summer = new(2027, 6, 30, 3, 0, 0, TimeSpan.Zero);

    public static async Task<TestWorld> StartAsync(NewPlayer start = NewPlayer.Room)
    {
        var world = await TestWorld.StartAsync(options => TestWorld.Built(options) with { NewPlayer = start });
        world.Time.Now = new(2027, 1, 13, 3, 0, 0, TimeSpan.Zero);
        return world;
    }

    public static async Task<TestPlayer> RichAsync(TestWorld world)
    {
        var player = await world.JoinAsync();
        Give(world, player, Wallet.VoziId, 50_000);
        return player;
    }

    public static void Give(TestWorld world, TestPlayer player, string itemId, int count) =>
        world.Server.World.Act(player.Id, call => call.Give(player.Id, [new Reward { ItemId = itemId, Qty = count }], Source.Other));

    public static (long Vozi, int Items) Stock(TestWorld world, TestPlayer player) => world.Server.World.Act(player.Id, call =>
        (call.Get<Wallet>(player.Id).Vozi, call.All<OwnedItem>(player.Id).Sum(item => item.Stock)));
}
