namespace Client.Tests.Shell;

using Client.Tests.Framework;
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
}
