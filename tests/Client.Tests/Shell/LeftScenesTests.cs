namespace Client.Tests.Shell;

using System.Runtime.CompilerServices;
using Client.Tests.Framework;
using Engine;
using R3;
using Varnel.Ostrel;

public sealed class LeftScenesTests
{
    /// <summary>Else it would lose its own as well. The popups stand for all that a player may have piled up.</summary>
    [Fact]
    public async Task The_next_scene_begins_only_when_all_screens_of_the_last_have_closed()
    {
        using var game = await Play.InRoomAsync();
        var layers = game.App.LayerHandler;
        var left = SceneType.Pot;
        List<string> late = [];
        using var changes = ((SceneHandler)game.App.SceneHandler).ChangedObservable.Subscribe(next =>
        {
            if (next != left && (layers.HasAnySublayer(LayerType.Back) || layers.HasAnySublayer(LayerType.Middle))) late.Add($"{left}");
        });

        foreach (var next in (SceneType[])[SceneType.Dressup, SceneType.PotLayout, SceneType.Shop, SceneType.BivarsTour, SceneType.Pot])
        {
            game.App.SceneHandler.LoadScene(next);
            Assert.True(game.Phone.Until(() => game.App.SceneHandler.CurrentScene == next && !layers.ExistsCurtain()), $"{next}");
            for (var i = 0; i < 10; i++) game.Phone.Finish(layers.AddLayerOverlappingAsync<PopupLayer>(LayerType.Middle, SubLayerType.Popup));
            left = next;
        }

        Assert.Empty(late);
    }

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
