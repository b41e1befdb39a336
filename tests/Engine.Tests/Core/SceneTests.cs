/*
 * Checks that loading a scene alone destroys the scenes and loose nodes there were, except a node
 * marked to be kept. Bundle.Builtin is static, so its value is remembered when the test object is
 * made and put back in Dispose, while the test fills it with tiny scenes.
 */
using Engine.Tests.Assets;

namespace Engine.Tests.Core;

public sealed class SceneTests : IDisposable
{
    readonly Bundle builtin = Bundle.Builtin;

    public void Dispose() => Bundle.Builtin = builtin;

    [Fact]
    public void A_scene_loaded_alone_ends_all_others_but_for_what_was_kept()
    {
        using var phone = Headless.Start();
        Bundle.Builtin = TestBundle.Of(
            ("scenes/First.xml", "<Node><Node name='lamp'/></Node>"), ("scenes/Second.xml", "<Node/>"), ("scenes/More.xml", "<Node/>"));
        var first = Load("First");
        var (more, loose, kept) = (Load("More", add: true), new Node("loose"), first.Find("lamp")!);
        kept.KeepAcrossScenes();
        // Neither the scene loaded with add nor the lamp, once kept, is listed here.
        Assert.Equal([first, loose], Scenes.Roots);

        var second = Load("Second");
        Assert.Equal([second], Scenes.Roots);
        Assert.Equal([null, null, null, kept], new[] { first.Live(), more.Live(), loose.Live(), kept.Live() });

        Scenes.UnloadAsync("Second");
        Assert.Null(second.Live());
        // An unknown scene is told through the task, which has already failed on return, not by an
        // exception from the call itself.
        Assert.IsType<ArgumentException>(Scenes.LoadAsync("Third").Exception!.InnerException);

        Node Load(string name, bool add = false)
        {
            var loading = Scenes.LoadAsync(name, add);
            phone.Until(() => loading.IsCompleted);
            return loading.Result;
        }
    }
}
