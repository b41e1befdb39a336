namespace Engine;

/// <summary>A sound that can be played, kept as its OGG file.</summary>
public sealed class AudioClip : Thing
{
    Samples? samples;

    AudioClip() { }

    /// <summary>Seconds.</summary>
    public float Length => samples == null ? 0 : (float)samples.Length / samples.Rate;

    public bool Loaded { get; private set; }

    /// <summary>Null when the file can't be read. Callable on any thread.</summary>
    public static AudioClip? Decode(byte[] file) => Samples.Read(file) is { } samples ? new() { samples = samples, Loaded = true } : null;

    /// <summary>The clip at once, its sound when the task ends. A file that can't be read destroys it then.</summary>
    internal static AudioClip Announce(ReadOnlyMemory<byte> file, out Task arrival)
    {
        var clip = new AudioClip();
        arrival = clip.ArriveAsync(file);
        return clip;
    }

    /// <summary>Falls silent and gives its memory back. It is decoded again when it next plays.</summary>
    public void Unload()
    {
        Loaded = false;
        if (samples == null) return;

        Audio.Silence(samples);
        samples.Free();
    }

    internal int Rate => samples?.Rate ?? 0;

    /// <summary>What the mixer plays; null before it has arrived and once destroyed.</summary>
    internal Samples? ToPlay()
    {
        if (Destroyed) return null;

        Loaded = samples != null;
        return samples;
    }

    private protected override void Release() => Unload();

    async Task ArriveAsync(ReadOnlyMemory<byte> file)
    {
        samples = await Loop.Background(() => Samples.Read(file));
        Loaded = samples != null;
        if (samples == null) Destroy();
    }
}
