/*
 * Starts a whole game, loads the first scene again and checks that the provider is still the same
 * object and that the curtain goes away.
 */
namespace Client.Tests.App;

using Client.Tests.Framework;
using Engine;
using Varnel.Ostrel;

public sealed class ApplicationManagerTests
{
    [Fact]
    public void The_first_scene_loaded_again_starts_no_second_game()
    {
        using var play = new Play();
        var (phone, game) = (play.Phone, play.App);

        phone.Finish(Scenes.LoadAsync("Start"));
        phone.Run(0.5);
        Assert.Same(game, ApplicationManager.Provider);
        Assert.True(phone.Until(() => !game.LayerHandler.ExistsCurtain()));
    }
}
