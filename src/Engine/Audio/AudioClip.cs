namespace Engine;

/// <summary>
/// A sound that can be played, kept as its OGG file. It may have several takes, and then never plays the same twice in a row.
/// </summary>
public sealed class AudioClip : Thing
{
    /// <summary>The take of each sound that played last. Clips come and go with the scenes, and would all begin with the same one.</summary>
    static readonly Dictionary<string, int> last = [];

    readonly Samples[] takes;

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
        if (takes.Length == 1) return takes[0];

        return takes[last[Name] = (last.GetValueOrDefault(Name) + 1) % takes.Length];
    }

    /// <summary>Ends it and frees its samples. It is decoded again when it next plays.</summary>
    public void Unload()
    {
        Loaded = false;
        foreach (var take in takes) Audio.Unload(take);
    }

    private protected override void Release() => Unload();
}
