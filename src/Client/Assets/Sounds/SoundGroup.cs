/*
 * Numbers the kinds of sound; SoundWaiter indexes its folders and caches by them, so order
 * matters.
 */
namespace Varnel.Ostrel;

public enum SoundGroup
{
    Bgm,
    Jingle,
    Voice,
    SystemSe,
    CharacterSe,
    LoopSe,
}
