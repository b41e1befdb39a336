/*
 * Takes tutorial flags back on the server, or fails when a flag isn't as the script expects.
 */
namespace Desktop;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Tutorial;

/// <summary>Words for the tips and guides that follow the first guidance.</summary>
static class GuideWords
{
    [Word("unseen", Reloads = true)]
    static void Unseen(Drive drive, string rest) => drive.AsPlayer(call =>
    {
        var state = call.Edit<TutorialState>(call.Me);
        // Flags that aren't done are ignored, but an unknown name throws.
        state.Done.ExceptWith(rest.Split(' ').Select(Enum.Parse<TutorialFlag>));
        state.LastTip = 0;
    });

    /// <summary>
    /// "seen FLAG" demands that the flag is done, "seen -FLAG" that it isn't. The test throws when
    /// "done" and "has a minus" are equal.
    /// </summary>
    [Word("seen")]
    static void Seen(Drive drive, string rest)
    {
        drive.Settle();
        drive.AsPlayer(call =>
        {
            if (call.Get<TutorialState>(call.Me).Done.Contains(Enum.Parse<TutorialFlag>(rest.TrimStart('-'))) == rest.StartsWith('-'))
                throw new InvalidOperationException("The server says otherwise");
        });
    }
}
