namespace Varnel.Ostrel;

/// <summary>A sound that repeats until it is stopped, and then plays its tail if it has one.</summary>
public sealed class LoopSeSource
{
    readonly AudioSource source;
    int loopStart, loopEnd;

    public LoopSeSource(Node rootObject, MixerGroup? mixerGroup)
    {
        source = rootObject.Add<AudioSource>();
        source.Output = mixerGroup;
    }

    /// <summary>The loop's points count samples; both 0 for a clip without a tail.</summary>
    public void Play(AudioClip clip, int loopStart, int loopEnd)
    {
        this.loopStart = loopStart;
        this.loopEnd = loopEnd;
        source.Stop();
        source.Clip = clip;
        source.Loop = true;
        source.Play();
    }

    public void Stop()
    {
        source.Loop = false;
        if ((loopStart != 0 || loopEnd != 0) && source.Sample > loopStart) source.Sample = loopEnd;
        else source.Stop();
    }
}
