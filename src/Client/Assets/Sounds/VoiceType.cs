namespace Varnel.Ostrel;

/// <summary>What the avatars say. Each has the key of its sound.</summary>
public enum VoiceType
{
    None,
    [Japanease("voice_shower")] Shower,
    [Japanease("voice_sleep")] Sleep,
    [Japanease("voice_wavinghands")] WaveHand,
    [Japanease("voice_yawn_1")] IdleSleepy,
    [Japanease("voice_talking")] Talking,
}
