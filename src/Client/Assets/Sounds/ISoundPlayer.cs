namespace Varnel.Ostrel;

/// <summary>Sound for avatars, rooms and screens, by key.</summary>
public interface ISoundPlayer
{
    void Play(SoundGroup group, string key, bool loop);
    void PlayForClip(SoundGroup group, AudioClip? clip, bool loop);
    void Stop(SoundGroup group, string key);
    void PlayJingle(string key);
    void PlayVoice(string key);
    void PlayCharacterSe(string key);
}
