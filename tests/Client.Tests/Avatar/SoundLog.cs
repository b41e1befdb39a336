/*
 * Records the sound calls it receives as names in one list, in the order of the calls, and plays
 * nothing, so that a test can compare the list afterwards.
 */
namespace Client.Tests.Avatar;

using Engine;
using Varnel.Ostrel;

/// <summary>Notes the sounds that start as "key", those that stop as "-key".</summary>
sealed class SoundLog : ISoundPlayer
{
    public List<string> Calls { get; } = [];

    public void Play(SoundGroup group, string key, bool loop) => Calls.Add(key);
    /// <summary>
    /// A null clip throws here.
    /// </summary>
    public void PlayForClip(SoundGroup group, AudioClip? clip, bool loop) => Calls.Add(clip!.Name);
    public void Stop(SoundGroup group, string key) => Calls.Add("-" + key);
    public void PlayJingle(string key) => Calls.Add(key);
    public void PlayVoice(string key) => Calls.Add(key);
    public void PlayCharacterSe(string key) => Calls.Add(key);
}
