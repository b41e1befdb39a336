/*
 * Checks that the content and the rules fit together: pictures can be fetched, gacha prizes turn
 * up in the clients' tables, and rules can be read and changed. Two tests need a running server;
 * the others build Content or Rules directly from files.
 */
namespace Varnel.Ostrel.Server.Tests.World;

using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.World;

public sealed class ContentTests
{
    [Fact]
    public async Task An_entrys_picture_is_an_address_that_is_served()
    {
        await using var world = await TestWorld.StartAsync(TestWorld.Built);
        using var http = new HttpClient();

        var picture = await http.GetAsync(world.Server.World.Content.All<GachaTheme>()[0].Thumbnail);

        Assert.Equal("image/png", picture.Content.Headers.ContentType?.MediaType);
    }

    [Fact]
    public void What_a_gacha_sells_reaches_the_clients_themes_and_routes()
    {
        var content = new Content(new ServerOptions { Data = "" });
        var gacha = content.Get<GachaTheme>("101");
        // The first prize of gacha 101 stands for the rest; it must lie in exactly one theme, or
        // Single throws.
        var prize = gacha.Prizes[0].Reward.ItemList[0].ItemId;

        var theme = content.Table<ItemThemeDataReply>().ThemeList.Single(theme => theme.ItemIdList.Contains(prize));
        var route = content.Table<ItemObtainRouteDataReply>().List.Single(route => route.Route == "gacha");

        Assert.Contains(theme.StoreList, store => store.Id == "101");
        Assert.Contains(prize, route.ItemIdList);
    }

    [Fact]
    public void Every_look_has_its_portrait_shot()
    {
        var content = new Content(new ServerOptions { Data = "" });

        Assert.All(content.Names<Proto.Coordinate>(), look => Assert.Contains("/art/", content.Address($"looks/{look}.png")));
    }

    [Fact]
    public void Every_record_of_rules_can_be_read_from_its_file()
    {
        var rules = new Rules(Path.Combine(TestContent.Built, "world", "rules"));
        // Finds the records by the ending of their class name, so a new top-level class ending in
        // Rules joins the check by itself, provided that Hooks.Classes lists it.
        var records = Hooks.Classes.Where(type => type.Name.EndsWith(nameof(Rules)) && type != typeof(Rules) && !type.IsNested).ToList();

        Assert.NotEmpty(records);
        // Of is generic and the types are known only at run time, hence the reflection. A record
        // that can't be read throws inside Invoke, and Assert.All reports it with its type.
        Assert.All(records, type => typeof(Rules).GetMethod(nameof(Rules.Of))!.MakeGenericMethod(type).Invoke(rules, null));
    }

    [Fact]
    public async Task A_changed_rule_holds_beside_earlier_changes_and_reaches_the_clients_tables()
    {
        await using var test = await TestWorld.StartAsync();
        var world = test.Server.World;
        var before = world.Master.Checksum;

        world.ChangeRule("tree.waterings", "2");
        world.ChangeRule("settings.energySetting.max", "7");
        // The refused change comes last, so the check of Waterings also shows that neither it nor
        // the energy change undid the first one.
        Assert.Throws<ArgumentException>(() => world.ChangeRule("tree.height", "3"));

        Assert.Equal(2, world.Rules.Of<TreeRules>().Waterings);
        Assert.NotEqual(before, world.Master.Checksum);
    }
}
