using System.Collections.Concurrent;
using System.Diagnostics;
using Desktop;
using Varnel.Ostrel.Server;

namespace Bench;

/// <summary>The server's longest tasks: the first sign-in, at which the neighbours move in, and catching up on forty days.</summary>
static class WorldTimes
{
    public static int Run(Population population) => Playing.After(["wait Title"], drive =>
    {
        var calls = new ConcurrentQueue<string>();
        drive.Phone.Paints = false;
        WayIn.RestartServer(drive, drive.Game.Options with { Population = population, Strict = false, Log = calls.Enqueue });
        WayIn.Enter(drive, "");
        Console.WriteLine($"{population}: {calls.First(call => call.Contains("NoAuthSignIn"))}");

        var watch = Stopwatch.StartNew();
        drive.World.Move(TimeSpan.FromDays(40));
        Console.WriteLine($"{population}: forty days {watch.ElapsedMilliseconds} ms");
    });
}
