/*
 * Writes each call into the list that the caller passes as the scene's parameter, so that the
 * order of calls can be read there; before SetParameter has run, entries go into a list of the
 * scene's own.
 */
namespace Client.Tests.Framework;

using System.Diagnostics;
using Corvel.Scene;
using Engine;

/// <summary>Writes down what the switcher asks of it.</summary>
public sealed class LoggedScene : AbstractScene<List<string>>
{
    [FromTemplate] string fails = "";

    List<string> heard = [];

    protected override void SetParameter(Stopwatch sw, List<string> param) => (heard = param).Add($"{SceneName} parameter");

    protected override Task Load((string Key, object Value)[] args) => Hear("load");
    protected override void Open() => heard.Add($"{SceneName} open");
    protected override Task Unload() => Hear("unload");

    async Task Hear(string what)
    {
        heard.Add($"{SceneName} {what}");
        // The call is written down before the wait and fails after it, so a failing step is heard
        // too.
        await Wait.Frames(2, Gone);
        if (fails == what) throw new InvalidOperationException(SceneName);
    }
}
