/*
 * Matches the keys of screens and scenes with the built-in templates. The screen test gathers the
 * classes that carry a ScreenAttribute by key, loads the template behind each key and compares the
 * two; the scene test only asks that something loads. Both go through Load, which runs the phone's
 * frames until the template is there.
 */
namespace Client.Tests.Templates;

using System.Reflection;
using Corvel;
using Engine;
using Varnel.Ostrel;
using static Varnel.Ostrel.SubLayerType;

public sealed class ScreenTemplateTests
{
    /// <summary>Keys that only hold their number: no code opens them.</summary>
    static readonly SubLayerType[] UnusedScreens =
    [
        UserProfileEdit, PotProfile, SimpleBbsInfoLayer, SimpleBbsLayer, SimpleBbsConfirmLayer, SimpleBbsPostLayer, DressupBodyScaleEditor,
        TimelineFooter, TimelineFeed, TimelinePost, TimelineDetail, TimelineLikelist, VipTryingItemList, DummyLayer, DebugGachaEffectViewer,
    ];

    [Fact]
    public void Every_screen_has_a_template_of_the_class_that_declares_it()
    {
        using var phone = Headless.Start();
        var declared = typeof(AbstractSubLayer).Assembly.GetTypes()
            .SelectMany(type => type.GetCustomAttributes<ScreenAttribute>(inherit: false), (type, screen) => (screen.Key, Type: type))
            .ToLookup(screen => screen.Key, screen => screen.Type);
        var screens = Enum.GetValues<SubLayerType>().Where(key => key != None)
            .ToDictionary(key => key, key => Load(phone, key.ToResourcePath())?.Get<AbstractSubLayer>());

        // The order counts too: Enum.GetValues goes by number, so UnusedScreens has to list its
        // keys that way.
        Assert.Equal(UnusedScreens, screens.Keys.Where(key => screens[key] is null));
        // A key without a declaring class passes here, while a declared class whose template is
        // missing fails, since null is an instance of nothing.
        Assert.DoesNotContain(screens, screen => declared[screen.Key].Any(type => !type.IsInstanceOfType(screen.Value)));
    }

    [Fact]
    public void Every_scene_loads()
    {
        using var phone = Headless.Start();
        // The quests are a page, and have no scene.
        var scenes = Enum.GetValues<SceneType>().Except([SceneType.Unknown, SceneType.Quest]);

        Assert.DoesNotContain(scenes, scene => Load(phone, "scenes/" + scene.ToJpnName()) is null);
    }

    static Node? Load(Headless phone, string name)
    {
        var load = Bundle.Builtin.LoadAsync<Node>(name);
        // Frames cost no real time, but decoding does.
        Assert.True(phone.Until(() => load.IsCompleted, seconds: 100_000), name);
        // The load has completed by now, so Result doesn't block; a failed load throws here.
        return load.Result;
    }
}
