namespace Engine;

/// <summary>A sound that can be played, kept as its OGG file.</summary>
public sealed class AudioClip : Thing
{
    readonly Samples samples;

    AudioClip(Samples samples) => this.samples = samples;

    /// <summary>Seconds.</summary>
    public float Length => (float)samples.Length / samples.Rate;

    public bool Loaded { get; private set; } = true;

    internal int Rate => samples.Rate;

    /// <summary>For the mixer, which decodes again what was unloaded.</summary>
    internal Samples Samples
    {
        get
        {
            Loaded = !Destroyed;
            return samples;
        }
    }

    /// <summary>Null when the file can't be read. Callable on any thread.</summary>
    public static AudioClip? Decode(byte[] file)
    {
        var clip = Open(file);
        clip?.Prepare();
        return clip;
    }

    /// <summary>Knows the length, but decodes when it first plays, or in <see cref="Prepare"/>.</summary>
    internal static AudioClip? Open(byte[] file) => Samples.Open(file) is { } samples ? new(samples) : null;

    /// <summary>Decodes a short sound, and the beginning of a long one.</summary>
    internal void Prepare() => samples.Decode(samples.Keeps ? samples.Length - 1 : 0);

    /// <summary>Ends it and frees its samples. It is decoded again when it next plays.</summary>
    public void Unload()
    {
        Loaded = false;
        Audio.Unload(samples);
    }

    private protected override void Release() => Unload();
}
