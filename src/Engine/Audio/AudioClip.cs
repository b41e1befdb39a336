namespace Engine;

/// <summary>
/// A sound that can be played, kept as its OGG file. It may have several takes, and then never plays the same twice in a row.
/// </summary>
public sealed class AudioClip : Thing
{
    readonly Samples[] takes;
    int next;

    AudioClip(Samples[] takes) => this.takes = takes;

    /// <summary>Seconds, of its first take.</summary>
    public float Length => (float)takes[0].Length / Rate;

    public bool Loaded { get; private set; } = true;

    internal int Rate => takes[0].Rate;

    /// <summary>Null when the file can't be read. Callable on any thread.</summary>
    public static AudioClip? Decode(byte[] file)
    {
        var clip = Open(file);
        clip?.Prepare();
        return clip;
    }

    /// <summary>Knows the length, but decodes when it first plays, or in <see cref="Prepare"/>.</summary>
    internal static AudioClip? Open(params IEnumerable<byte[]> takes) =>
        takes.Select(Samples.Open).ToArray() is [_, ..] opened && !opened.Contains(null) ? new(opened!) : null;

    /// <summary>Decodes short sounds, and the beginning of long ones.</summary>
    internal void Prepare()
    {
        foreach (var take in takes) take.Decode(take.Keeps ? take.Length - 1 : 0);
    }

    /// <summary>For the mixer, which decodes again what was unloaded.</summary>
    internal Samples NextTake()
    {
        Loaded = !Destroyed;
        next = (next + 1) % takes.Length;
        return takes[next];
    }

    /// <summary>Ends it and frees its samples. It is decoded again when it next plays.</summary>
    public void Unload()
    {
        Loaded = false;
        foreach (var take in takes) Audio.Unload(take);
    }

    private protected override void Release() => Unload();
}
