/*
 * Puts three volume sliders on a sheet and reports in two ways: observers hear each slider's
 * changes while it moves, and one callback gets all three values for saving. Setup fills the
 * sliders and stores the callback, and until it has run a save does nothing.
 */
namespace Varnel.Ostrel.Settings;

/// <summary>Three volumes, which follow their sliders at once. They are saved when one is let go, for the window may close.</summary>
[Screen(SubLayerType.SoundSettingLayer, LayerType.Front, LayerStyle.Sheet)]
public sealed class SoundSettingLayer : AbstractSubLayer
{
    [FromTemplate] Slider bgmSlider = null!;
    [FromTemplate] Slider seSlider = null!;
    [FromTemplate] Slider voiceSlider = null!;

    Action<float, float, float>? saveVolume;

    public Observable<float> BgmChanged => bgmSlider.Changed;
    public Observable<float> SeChanged => seSlider.Changed;
    public Observable<float> VoiceChanged => voiceSlider.Changed;

    public void Setup(float bgmVolume, float seVolume, float voiceVolume, Action<float, float, float> saveVolume)
    {
        bgmSlider.Value = bgmVolume;
        seSlider.Value = seVolume;
        voiceSlider.Value = voiceVolume;
        this.saveVolume = saveVolume;
        foreach (var slider in new[] { bgmSlider, seSlider, voiceSlider }) slider.Released.Subscribe(_ => Save()).AddTo(this);
    }

    protected override Task OnClose(bool force)
    {
        // Saves what a slider holds if the window closes before it is let go, as Released alone
        // would miss that.
        Save();
        return base.OnClose(force);
    }

    void Save() => saveVolume?.Invoke(bgmSlider.Value, seSlider.Value, voiceSlider.Value);
}
