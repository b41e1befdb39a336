namespace Engine;

/// <summary>One knob of the mixer. What plays through a group is scaled by it and by all groups above.</summary>
public sealed class MixerGroup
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
}
