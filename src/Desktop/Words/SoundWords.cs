/*
 * Waits until the current BGM clip has a name, and fails otherwise.
 */
namespace Desktop;

static class SoundWords
{
    [Word("music")]
    static void Music(Drive drive, string rest) =>
        drive.Driver.Wait("music", _ => drive.Provider.Sound.CurrentBgmClipName != "", "didn't play");
}
