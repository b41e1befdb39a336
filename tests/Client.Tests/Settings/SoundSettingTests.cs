namespace Client.Tests.Settings;

using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Settings;

public sealed class SoundSettingTests
{
    [Fact]
    public void A_volume_follows_its_slider_at_once_and_is_stored_when_the_screen_is_left()
    {
        using var game = new Play();
        foreach (var button in (string[])["settingButton", "soundButton"])
        {
            game.Phone.Tap(Sight.Of(button).First().TouchPoint()!.Value);
            game.Phone.Run(1);
        }

        game.App.LayerHandler.Find<SoundSettingLayer>()!.Node.Find("se/slider")!.Get<Slider>()!.Value = 0.25f;
        Assert.Equal(0.25f, game.App.Sound.Volume.Jingle);
        Assert.Equal(1, game.App.Sound.Volume.Bgm);
        Assert.False(game.App.LocalData.HasKey(LocalSaveKey.VolumeSe));

        game.App.LayerHandler.OnBack();
        Assert.Equal(0.25f, game.App.LocalData.GetFloat(LocalSaveKey.VolumeSe));
    }
}
