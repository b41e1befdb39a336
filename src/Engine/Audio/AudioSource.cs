namespace Engine;

/// <summary>Plays one clip at a time. Deactivating it stops it.</summary>
public sealed class AudioSource : Component
{
    Voice? voice;
    AudioClip? clip;
    MixerGroup? output;
    float volume = 1;
    bool loop;
    int start;

    [FromTemplate]
    public AudioClip? Clip
    {
        get => clip.Live();
        set
        {
            if (clip == value) return;

            Stop();
            clip = value;
        }
    }

    [FromTemplate]
    public MixerGroup? Output
    {
        get => output;
        set
        {
            output = value;
            if (voice != null) voice.Output = value ?? Mixer.Master;
        }
    }

    /// <summary>1 is the clip's own loudness.</summary>
    [FromTemplate]
    public float Volume
    {
        get => volume;
        set
        {
            volume = value;
            if (voice != null) voice.Volume = value;
        }
    }

    [FromTemplate]
    public bool Loop
    {
        get => loop;
        set
        {
            loop = value;
            if (voice != null) voice.Loop = value;
        }
    }

    public bool Playing => voice is { Sounds: true };

    /// <summary>The place in the clip, in seconds. <see cref="Play"/> starts here.</summary>
    public float Time
    {
        get => Rate == 0 ? 0 : (float)Sample / Rate;
        set => Sample = (int)Math.Round((double)value * Rate);
    }

    /// <summary>The same place, counted in the clip's samples.</summary>
    public int Sample
    {
        get => Playing ? voice!.Frame : start;
        set
        {
            start = Math.Max(value, 0);
            if (!Playing) return;

            var until = voice!.StopAt;
            voice.Stop();
            Begin();
            voice.StopAt = until;
        }
    }

    int Rate => Clip?.Rate ?? 0;

    public void Play()
    {
        if (On && !Playing) Begin();
    }

    public void Stop()
    {
        voice?.Stop();
        voice = null;
        start = 0;
    }

    /// <summary>What plays fades out by itself, and the source is free at once.</summary>
    public void FadeOut(float seconds = Voice.LongFade)
    {
        voice?.FadeOut(seconds);
        Stop();
    }

    /// <summary>Ends what plays now when <see cref="Audio.Clock"/> gets there.</summary>
    public void StopAt(double clock)
    {
        if (voice != null) voice.StopAt = Audio.FrameAt(clock);
    }

    protected override void OnDisable() => Stop();

    void Begin()
    {
        if (Clip is not { } playing) return;

        voice = Audio.Play(playing, output, start, loop, volume);
        start = 0;
    }
}
