namespace Engine;

/// <summary>The groups that sounds play through, named like folders: "Master/Bgm".</summary>
public static class Mixer
{
    const float Silence = -80;

    static readonly List<MixerGroup> groups = [new("Master", null)];

    internal static MixerGroup Master => groups[0];

    /// <summary>Adds a group below one that exists.</summary>
    public static MixerGroup Add(string path)
    {
        if (Find(path) is { } known) return known;

        var slash = path.LastIndexOf('/');
        var above = slash > 0 ? Find(path[..slash]) : null;
        if (above == null) throw new ArgumentException($"There is no mixer group above \"{path}\".", nameof(path));

        var group = new MixerGroup(path, above);
        groups.Add(group);
        return group;
    }

    public static MixerGroup? Find(string path) => groups.Find(group => group.Path == path);

    /// <summary>Sets a group's volume by its parameter's name: "BgmVolume" belongs to "Master/Bgm". False without such a group.</summary>
    public static bool Set(string knob, float decibels)
    {
        var group = groups.Find(group => knob == group.Name + "Volume");
        if (group == null) return false;

        group.Gain = decibels <= Silence ? 0 : MathF.Pow(10, decibels / 20);
        return true;
    }
}
