namespace Varnel.Ostrel.Avatar;

/// <summary>Lies beside a screen's animator and plays the sounds that its clips' events name.</summary>
public sealed class AnimationSoundEvent : Component
{
    static Action<string>? playSe, playVoice;

    public static void SetPlayer(Action<string>? playSe, Action<string>? playVoice)
    {
        AnimationSoundEvent.playSe = playSe;
        AnimationSoundEvent.playVoice = playVoice;
    }

    public void PlaySE(string param)
    {
        if (param != "") playSe?.Invoke(param);
    }

    public void PlayVoice(string param)
    {
        if (param != "") playVoice?.Invoke(param);
    }
}
