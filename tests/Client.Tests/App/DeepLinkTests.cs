namespace Client.Tests.App;

using Client.Tests.Net;
using R3;
using Varnel.Ostrel;

public sealed class DeepLinkTests
{
    [Theory]
    [InlineData("any://jump/Title/cache_clear", "Title cache_clear")]
    [InlineData("any://jump/Current/a/b", "Unknown a/b")]
    [InlineData("any://invoke/invite/dropped", "Unknown invite")]
    [InlineData("any://invoke/native_setting", null)]
    [InlineData("any://jump/Nowhere/a", null)]
    [InlineData("jump/Title/cache_clear", null)]
    [InlineData("any://other://jump/Title/cache_clear", null)]
    public void An_address_from_outside_is_followed_by_its_path(string url, string? expected)
    {
        using var online = new Online();
        using var app = new OnlineApp(online);
        string? followed = null;
        app.Service.SchemeObservable.Subscribe(link => followed = $"{link.TargetScene} {link.Scheme}");

        app.Service.RunDeepLink(url);

        Assert.Equal(expected, followed);
    }

    [Fact]
    public async Task A_link_to_a_locked_shop_names_the_level_and_leads_nowhere()
    {
        const string Locked = "jump/Shop/store_id=bakerystore";
        using var game = await Play.InRoomAsync();
        var service = game.App.Service;
        Assert.NotNull(service.DeepLinkResolver("jump/Shop/zorido_store_id=basicstore").Scheme);
        Assert.Null(service.DeepLinkResolver(Locked).Scheme);
        game.Phone.Run(1);
        Assert.DoesNotContain(game.Phone.Texts(), text => text.Contains("Lv3で"));

        service.DeepLinkAction(Locked);
        game.Phone.Run(2);

        Assert.Contains(game.Phone.Texts(), text => text.Contains("Lv3で"));
        Assert.Equal(SceneType.Pot, game.App.SceneHandler.CurrentScene);
    }
}
