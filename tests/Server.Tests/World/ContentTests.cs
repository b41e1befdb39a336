namespace Varnel.Ostrel.Server.Tests.World;

using Varnel.Ostrel.Proto.Content;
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
    public void Every_record_of_rules_can_be_read_from_its_file()
    {
        var rules = new Rules(Path.Combine(TestContent.Built, "world", "rules"));
        var records = Hooks.Classes.Where(type => type.Name.EndsWith(nameof(Rules)) && type != typeof(Rules) && !type.IsNested).ToList();

        Assert.NotEmpty(records);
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
        Assert.Throws<ArgumentException>(() => world.ChangeRule("tree.height", "3"));

        Assert.Equal(2, world.Rules.Of<TreeRules>().Waterings);
        Assert.NotEqual(before, world.Master.Checksum);
    }
}
