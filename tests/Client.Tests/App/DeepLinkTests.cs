/*
 * Checks how links are resolved into a target scene and a scheme, and when they are refused. The
 * first two tests use OnlineApp, which stands in for the scenes, so nothing is really loaded; the
 * last one plays in a real room to see the popup.
 */
namespace Client.Tests.App;

using Client.Tests.Net;
using R3;
using Varnel.Ostrel;

public sealed class DeepLinkTests
{
    /// <summary>
    /// Each address is paired with the target scene and scheme it should publish. A scheme may
    /// itself contain slashes, as in a/b, and null means that nothing is published.
    /// </summary>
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

    /// <summary>
    /// The columns are the scene the player is in, whether the player is loaded, whether developer
    /// scenes are allowed, the link, and whether it leads anywhere. DebugTop opens with the
    /// developer switch on, yet Empty and Start stay shut even then.
    /// </summary>
    [Theory]
    [InlineData(SceneType.Pot, true, false, "jump/Dressup", true)]
    [InlineData(SceneType.Pot, true, false, "jump/99/x", false)]
    [InlineData(SceneType.Pot, true, true, "jump/Empty/x", false)]
    [InlineData(SceneType.Pot, true, true, "jump/Start/x", false)]
    [InlineData(SceneType.Pot, true, false, "jump/TestLogin/x", false)]
    [InlineData(SceneType.Pot, true, false, "jump/PotMainOperation/invite", false)]
    [InlineData(SceneType.Pot, true, true, "jump/LootboxAnim", false)]
    [InlineData(SceneType.Pot, true, false, "jump/PotVisit", false)]
    [InlineData(SceneType.Pot, true, false, "jump/Tutorial", false)]
    [InlineData(SceneType.Pot, true, false, "jump/26", false)]
    [InlineData(SceneType.Pot, true, true, "jump/DebugTop", true)]
    [InlineData(SceneType.Title, true, false, "jump/Pot", false)]
    [InlineData(SceneType.TestLogin, false, true, "jump/Pot", false)]
    [InlineData(SceneType.TestLogin, false, true, "jump/TestLogin/x", true)]
    [InlineData(SceneType.TestLogin, false, true, "jump/Title", true)]
    public void A_link_reaches_only_scenes_playable_from_here(SceneType from, bool loaded, bool developer, string link, bool follows)
    {
        using var online = new Online { Scene = from };
        using var app = new OnlineApp(online);
        // A service of its own, because the two switches have to be set for each case.
        using var service = new ApplicationService(app, asset: null!, sound: null!)
        {
            AllowsDeveloperScenes = developer,
            IsPlayerLoaded = () => loaded,
        };

        // A refused link comes back with a null Scheme rather than as an exception.
        Assert.Equal(follows, service.DeepLinkResolver(link).Scheme != null);
    }

    [Fact]
    public async Task A_link_to_a_locked_shop_names_the_level_and_leads_nowhere()
    {
        const string Locked = "jump/Shop/store_id=bakerystore";
        using var game = await Play.InRoomAsync();
        var service = game.App.Service;
        // Another store resolves, so the refusal below is due to this store and not to the Shop
        // scene.
        Assert.NotNull(service.DeepLinkResolver("jump/Shop/zorido_store_id=basicstore").Scheme);
        Assert.Null(service.DeepLinkResolver(Locked).Scheme);
        // Resolving alone must stay silent. The phone runs for a second so that a popup would have
        // had time to appear.
        game.Phone.Run(1);
        Assert.DoesNotContain(game.Phone.Texts(), text => text.Contains("Lv3でつかえる"));

        // Acting on the same link is what shows the needed level, and the player stays in the Pot
        // scene.
        service.DeepLinkAction(Locked);
        game.Phone.Run(2);

        Assert.Contains(game.Phone.Texts(), text => text.Contains("Lv3でつかえる"));
        Assert.Equal(SceneType.Pot, game.App.SceneHandler.CurrentScene);
    }
}
