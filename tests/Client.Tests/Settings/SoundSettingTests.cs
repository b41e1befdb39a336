/*
 * Moves the slider for effects in a running game and compares the live volume with the stored one,
 * first after setting it in code, then after a drag, then after leaving the screen.
 */
namespace Client.Tests.Settings;

using System.Numerics;
using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Settings;

public sealed class SoundSettingTests
{
    [Fact]
    public void A_volume_follows_its_slider_at_once_and_is_stored_when_it_or_the_screen_is_left()
    {
        using var game = new Play();
        foreach (var button in (string[])["settingButton", "soundButton"])
        {
            game.Phone.Tap(Sight.Of(button).First().TouchPoint()!.Value);
            game.Phone.Run(1);
        }

        var effects = game.App.LayerHandler.Find<SoundSettingLayer>()!.Node.Find("se/slider")!.Get<Slider>()!;
        effects.Value = 0.25f;
        Assert.Equal(0.25f, game.App.Sound.Volume.Jingle);
        Assert.Equal(1, game.App.Sound.Volume.Bgm);
        // Setting the value changes what is heard, but nothing is stored until the slider is let
        // go.
        Assert.False(game.App.LocalData.HasKey(LocalSaveKey.VolumeSe));

        var track = Sight.Of(node => node == effects.Node).Single().TouchPoint()!.Value;
        game.Phone.Drag(track, track + new Vector2(60, 0));
        // The default of -1 keeps a missing key from passing for a stored volume.
        Assert.Equal(effects.Value, game.App.LocalData.GetFloat(LocalSaveKey.VolumeSe, defaultValue: -1));

        effects.Value = 0.75f;
        game.App.LayerHandler.OnBack();
        Assert.Equal(0.75f, game.App.LocalData.GetFloat(LocalSaveKey.VolumeSe));
        // Leaving stores the music volume too, though its slider was not touched.
        Assert.Equal(1, game.App.LocalData.GetFloat(LocalSaveKey.VolumeBgm));
    }
}
