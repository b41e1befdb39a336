/*
 * Keeps a volume and a count of mutes for each type, and turns them into decibels on the mixer.
 * Every change, whether of volume, mute or Hush, ends in Apply, which works out the knob afresh
 * from the stored state. A volume set during a mute is therefore kept and heard after the last
 * unmute.
 */
namespace Varnel.Ostrel;

/// <summary>How loud each kind of sound is, from 0 to 1. Mutes nest: two of them need two unmutes.</summary>
public sealed class Volume
{
    /// <summary>
    /// The numbers of these types index ranges, currentVolume and currentMute, so a new type needs
    /// a row in ranges at the same place.
    /// </summary>
    public enum Type { Master, Bgm, Voice, Jingle, SystemSe, CharacterSe }

    const float Silence = -80;

    /// <summary>By type: the mixer's knob, and the decibels just above 0 and at 1.</summary>
    static readonly (string Knob, float Low, float High)[] ranges =
    [
        ("MasterVolume", -20, 0),
        ("BgmVolume", -20, 0),
        ("VoiceVolume", -25, -5),
        ("JingleVolume", -25, -3),
        ("SystemSeVolume", -25, -3),
        ("CharacterSeVolume", -25, -5),
    ];

    readonly float[] currentVolume = new float[ranges.Length];
    readonly int[] currentMute = new int[ranges.Length];

    public Volume(float masterVolume, float bgmVolume, float voiceVolume, float jingleVolume, float seVolume)
    {
        Master = masterVolume;
        Bgm = bgmVolume;
        Voice = voiceVolume;
        Jingle = jingleVolume;
        SystemSe = CharacterSe = seVolume;
    }

    public float Master { get => GetVolume(Type.Master); set => ChangeVolume(Type.Master, value); }
    public float Bgm { get => GetVolume(Type.Bgm); set => ChangeVolume(Type.Bgm, value); }
    public float Voice { get => GetVolume(Type.Voice); set => ChangeVolume(Type.Voice, value); }
    public float Jingle { get => GetVolume(Type.Jingle); set => ChangeVolume(Type.Jingle, value); }
    public float SystemSe { get => GetVolume(Type.SystemSe); set => ChangeVolume(Type.SystemSe, value); }
    public float CharacterSe { get => GetVolume(Type.CharacterSe); set => ChangeVolume(Type.CharacterSe, value); }

    /// <summary>Decibels by which everything is softer for now.</summary>
    public float Hush
    {
        get;
        set
        {
            field = value;
            Apply(Type.Master);
        }
    }

    /// <summary>0 while muted.</summary>
    public float GetVolume(Type type) => currentMute[(int)type] > 0 ? 0 : currentVolume[(int)type];

    public void ChangeVolume(Type type, float volume)
    {
        currentVolume[(int)type] = volume;
        Apply(type);
    }

    public void SetMute(bool mute, params ReadOnlySpan<Type> types)
    {
        foreach (var type in types)
        {
            // The count isn't held at 0, so each unmute must answer an earlier mute; below 0, the
            // next mute would not silence the type.
            currentMute[(int)type] += mute ? 1 : -1;
            Apply(type);
        }
    }

    void Apply(Type type)
    {
        var (knob, low, high) = ranges[(int)type];
        // The stored value may lie outside 0 to 1; only what reaches the mixer is limited.
        var volume = Math.Clamp(GetVolume(type), 0, 1);
        // Jingle at 0.5 gives -25 + 22 * 0.5 = -14 decibels. Volume 0 drops straight to -80
        // instead of the low end. Hush is taken from the master alone, which already carries the
        // other groups: full master with a Hush of 80 gives -80.
        Mixer.Set(knob, volume > 0 ? low + (high - low) * volume - (type == Type.Master ? Hush : 0) : Silence);
    }
}
