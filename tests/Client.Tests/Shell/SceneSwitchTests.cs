/*
 * Drives a SceneHandler with small test scenes instead of the real ones. Start must come first in
 * each test: it makes the screens, then swaps in a built-in bundle whose scene files each hold a
 * TestScene. A test requests scenes and lets time pass with Run; the scenes note what happens to
 * them in a static list, which Heard returns and empties. The static OnLoad is awaited by each
 * scene while it loads, so a test can slow, interrupt or fail a load there.
 */
namespace Client.Tests.Shell;

using System.Reflection;
using System.Text;
using Client.Tests.Framework;
using Corvel.Scene;
using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto.Master;

public sealed class SceneSwitchTests : IDisposable
{
    /// <summary>
    /// Taken before Start replaces the static bundle and put back by Dispose, so that later tests
    /// find the real one.
    /// </summary>
    readonly Bundle builtin = Bundle.Builtin;
    readonly TipsMasterRepository tips = new();
    Screens screens = null!;
    SceneHandler scenes = null!;

    Headless Phone => screens.Phone;
    LayerHandler Layers => screens.Layers;
    bool IsCovered => Layers.ExistsCurtain();

    public void Dispose()
    {
        screens.Dispose();
        Bundle.Builtin = builtin;
    }

    void Start()
    {
        screens = new();
        LoadTemplates();
        var writer = new BundleWriter("builtin");
        foreach (var type in (SceneType[])[SceneType.Title, SceneType.Pot, SceneType.Shop])
            writer.Add($"scenes/{type.ToJpnName()}.xml", Encoding.UTF8.GetBytes($"<TestScene name='{type}'/>"));
        Bundle.Builtin = Bundle.Open(writer.ToArray())!;

        var services = DispatchProxy.Create<IApplicationProvider, Services>();
        scenes = new(new(new EmptyLogger()), Layers, () => services, () => tips);
        // Both are static and would otherwise carry over from the test before.
        TestScene.Heard.Clear();
        TestScene.OnLoad = static _ => Task.CompletedTask;
    }

    /// <summary>The layers keep them when the scenes' bundle takes the place of the real one.</summary>
    void LoadTemplates()
    {
        Phone.Finish(Layers.AddCurtainAsync());
        Phone.Finish(Layers.OpenLoadingAsync());
        Phone.Finish(Layers.AddPopupLayer());
        // Only the templates were wanted, so the layers opened to get them go before the test
        // begins.
        Phone.Finish(Layers.ClearLayerAsync(LayerType.Curtain, LayerType.System));
    }

    /// <summary>
    /// Use this instead of Phone.Run once scenes are involved: requests are only looked at in
    /// CheckSceneTransition, which has to be called in each frame. A part of a frame left over
    /// counts as a whole one.
    /// </summary>
    void Run(double seconds)
    {
        for (var frames = seconds / Headless.Frame; frames > 0; frames--)
        {
            scenes.CheckSceneTransition();
            Phone.Step();
        }
    }

    static string Heard()
    {
        var all = string.Join(", ", TestScene.Heard);
        TestScene.Heard.Clear();
        return all;
    }

    [Fact]
    public void The_last_request_counts_and_requests_during_a_switch_follow_under_the_same_cover()
    {
        Start();
        var list = new TipsMasterList();
        list.List.Add(new TipsMasterItem { Id = 3, Title = "a tip", Rate = 1 });
        tips.UpdateMaster(list, 0);
        TimeUtility.UpdateServerTime(1_000_000);
        // Both requests come before the first frame, so Shop is never loaded and does not appear
        // in the notes.
        scenes.LoadScene(SceneType.Shop);
        scenes.LoadScene(SceneType.Title);
        Run(1);
        Assert.Equal("TitleScene, TitleScene open", Heard());

        var covers = new List<bool>();
        TestScene.OnLoad = async name =>
        {
            // Asked for in the middle of the load of Pot. Pot still opens, then Shop follows, and
            // the cover is noted once for each of the two loads.
            if (name == "PotScene") scenes.LoadScene(SceneType.Shop, new SceneLoadParam(Color.White, useLayer: false));
            await Wait.Seconds(0.5);  // a quick load shows no tip
            covers.Add(IsCovered && Layers.AlreadyLoading() && Phone.Find("a tip") != null);
        };
        scenes.LoadScene(SceneType.Pot);
        Run(2);
        Assert.Empty(screens.Failures);
        Assert.Equal("PotScene from TitleScene, PotScene open, ShopScene from PotScene, ShopScene open", Heard());
        Assert.Equal([true, true], covers);
        Assert.False(IsCovered || Layers.AlreadyLoading());
        Assert.Equal((SceneType.Shop, SceneType.Pot), (scenes.CurrentScene, scenes.BeforeScene));

        TestScene.OnLoad = static _ => Task.CompletedTask;
        scenes.LoadBeforeScene();
        Run(1);
        Assert.Equal(SceneType.Pot, scenes.CurrentScene);
    }

    [Fact]
    public void A_scene_opens_although_another_flow_lifts_the_same_cover()
    {
        Start();
        // The load itself gets hold of the curtain and fades it out, while the handler still has
        // to lift it for the scene.
        TestScene.OnLoad = async _ => (await Layers.AddCurtainAsync()).FadeOut(1).Forget();
        scenes.LoadScene(SceneType.Title);
        Run(2);
        Assert.Empty(screens.Failures);
        Assert.Equal("TitleScene, TitleScene open", Heard());
        Assert.False(IsCovered);
    }

    /// <summary>Whether the way back is asked for before the load fails, or after it, from a message over the cover.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void From_a_scene_that_fails_to_load_the_title_is_reached(bool early)
    {
        Start();
        TestScene.OnLoad = async name =>
        {
            if (name != "PotScene") return;

            await Wait.Seconds(0.2);
            if (early)
            {
                scenes.ForceLoadScene(SceneType.Title);
                // The forced request wins over this later, ordinary one, so Shop is missing from
                // the notes below.
                scenes.LoadScene(SceneType.Shop);  // as a flow would that still runs
            }
            throw new InvalidOperationException("no room");
        };
        scenes.LoadScene(SceneType.Pot);
        Run(1);
        Assert.Equal("no room", Assert.Single(screens.Failures).Message);
        if (!early)
        {
            scenes.LoadScene(SceneType.Shop);  // nothing starts below a message that nobody has read
            Run(0.5);
            Phone.Result(Layers.AddPopupLayer()).SetupNotifyOnly("Error", () => scenes.ForceLoadScene(SceneType.Title));
            Run(0.5);
            // The cover stays until the message is closed; only its callback asks for the title.
            Assert.True(IsCovered);
            Phone.Tap("closeButton");
            Run(1);
        }

        // Pot never opens, yet it counts as the scene that the title comes from.
        Assert.Equal("PotScene, TitleScene from PotScene, TitleScene open", Heard());
        Assert.False(IsCovered || Layers.AlreadyLoading() || Layers.HasAnySublayer(LayerType.System));
    }
}
