/*
 * Plays clips on a fixed set of audio sources made in the constructor. Play asks GetUnused for a
 * source, and the list of playing ones, kept in starting order, tells which to cut off when none
 * is free. Stop fades by clip name, while StopAll cuts at once.
 */
namespace Varnel.Ostrel;

/// <summary>Short sounds, some at a time. When all places are taken, the oldest sound gives way.</summary>
public sealed class SeSource
{
    const float StopSeconds = 0.1f;

    readonly AudioSource[] audioSources;

    /// <summary>Oldest first.</summary>
    readonly List<AudioSource> playing = [];

    public SeSource(Node rootObject, MixerGroup? mixerGroup, int simultaneous)
    {
        audioSources = new AudioSource[simultaneous];
        for (var i = 0; i < simultaneous; i++)
        {
            audioSources[i] = rootObject.Add<AudioSource>();
            audioSources[i].Output = mixerGroup;
        }
    }

    public void Play(AudioClip clip, bool loop)
    {
        if (GetUnused() is not { } source) return;

        source.Clip = clip;
        source.Loop = loop;
        source.Play();
        playing.Add(source);
    }

    public void Stop(string key)
    {
        foreach (var source in audioSources)
        {
            if (source.Playing && source.Clip?.Name == key) source.FadeOut(StopSeconds);
        }
    }

    public void StopAll()
    {
        playing.Clear();
        foreach (var source in audioSources) source.Stop();
    }

    public void Dispose()
    {
        StopAll();
        foreach (var source in audioSources) source.Destroy();
    }

    AudioSource? GetUnused()
    {
        // Finished sounds leave the list first, or a source used again would stand in it twice and
        // spoil the order of age.
        playing.RemoveAll(source => !source.Playing);
        if (Array.Find(audioSources, source => source.Live() is { Playing: false }) is { } free) return free;
        // With fewer than two sounds listed none gives way and Play drops the new one, so a single
        // place never interrupts itself.
        if (playing.Count < 2) return null;

        var oldest = playing[0];
        playing.RemoveAt(0);
        oldest.Stop();
        return oldest;
    }
}
