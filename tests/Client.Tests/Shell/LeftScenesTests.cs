namespace Client.Tests.Shell;

using System.Runtime.CompilerServices;
using Engine;
using Varnel.Ostrel;

public sealed class LeftScenesTests
{
    /// <summary>A list, a static or a subscription that still knows one part of a scene keeps all of it.</summary>
    [Fact]
    public async Task Nothing_of_a_scene_that_was_left_stays_in_memory()
    {
        using var game = await Play.InRoomAsync();
        List<WeakReference> seen = [];

        foreach (var scene in (SceneType[])[SceneType.PotLayout, SceneType.Shop, SceneType.Dressup, SceneType.Pot])
        {
            game.App.SceneHandler.LoadScene(scene);
            Assert.True(game.Phone.Until(() => Play.IsAtRestIn(scene), seconds: 20));
            if (scene != SceneType.Pot) seen.AddRange(Parts());
        }
        game.Phone.Run(1);
        GC.Collect();

        Assert.True(seen.Count > 1000);
        Assert.Empty(Destroyed(seen));
    }

    // Apart, so that no local variable of the test holds what they look at.
    [MethodImpl(MethodImplOptions.NoInlining)]
    static List<WeakReference> Parts() =>
        [.. Scenes.All.SelectMany(root => root.Below<Component>(sleeping: true)).Select(part => new WeakReference(part))];

    [MethodImpl(MethodImplOptions.NoInlining)]
    static List<string> Destroyed(List<WeakReference> seen) =>
        [.. seen.Select(one => one.Target).OfType<Component>().Where(part => part.Live() == null).Select(part => part.GetType().Name)];
}
