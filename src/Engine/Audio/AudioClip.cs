namespace Engine;

/// <summary>A sound that can be played, kept as its OGG file.</summary>
public sealed class AudioClip : Thing
{
    /// <summary>Sounds up to so many seconds are decoded whole at once, longer ones while they play.</summary>
    const int Short = 10;

    readonly Samples samples;

    AudioClip(Samples samples) => this.samples = samples;

    /// <summary>Seconds.</summary>
    public float Length => (float)samples.Length / samples.Rate;

    public bool Loaded { get; private set; } = true;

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
    internal static AudioClip? Open(byte[] file)
    {
        try
        {
            var samples = new Samples(file);
            samples.Keeps = samples.Length <= Short * samples.Rate;
            return new(samples);
        }
        catch (Exception failure) when (failure is ArgumentException or InvalidOperationException or InvalidDataException or IOException)
        {
            return null;
        }
    }

    /// <summary>Decodes a short sound, and the beginning of a long one.</summary>
    internal void Prepare() => samples.Decode(samples.Keeps ? samples.Length - 1 : 0);

    /// <summary>Falls silent and gives its memory back. It is decoded again when it next plays.</summary>
    public void Unload()
    {
        Loaded = false;
        Audio.Silence(samples);
        samples.Free();
    }

    private protected override void Release() => Unload();
}
