using System.Collections.Concurrent;
using Desktop;
using Varnel.Ostrel.Server;

namespace Bench;

/// <summary>The server's longest call: the first sign-in, at which the neighbours move in.</summary>
static class FirstSignIn
{
    public static int Run(Population population) => Playing.After(["wait Title"], drive =>
    {
        var calls = new ConcurrentQueue<string>();
        drive.Phone.Paints = false;
        WayIn.RestartServer(drive, drive.Game.Options with { Population = population, Strict = false, Log = calls.Enqueue });
        WayIn.Enter(drive, "");
        Console.WriteLine($"{population}: {calls.First(call => call.Contains("NoAuthSignIn"))}");
    });
}
