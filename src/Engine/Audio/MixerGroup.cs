namespace Engine;

using System.Diagnostics.CodeAnalysis;

/// <summary>One bus of the mixer. What plays through a group is scaled by its volume and by those of all groups above.</summary>
public sealed class MixerGroup : IParsable<MixerGroup>
{
    readonly MixerGroup? above;
    volatile float gain = 1;

    internal MixerGroup(string path, MixerGroup? above)
    {
        Path = path;
        this.above = above;
    }

    public string Path { get; }
    public string Name => Path[(Path.LastIndexOf('/') + 1)..];

    internal float Gain
    {
        get => above == null ? gain : gain * above.Gain;
        set => gain = value;
    }

    /// <summary>So that templates can name a group by its path.</summary>
    public static bool TryParse(string? path, IFormatProvider? _, [MaybeNullWhen(false)] out MixerGroup group) =>
        (group = Mixer.Find(path ?? "")) != null;

    public static MixerGroup Parse(string path, IFormatProvider? _) =>
        Mixer.Find(path) ?? throw new FormatException($"There is no mixer group \"{path}\".");
}
