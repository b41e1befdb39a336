using System.Diagnostics;
using Varnel.Ostrel.Server;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.World;

namespace Bench;

/// <summary>The server's longest tasks, in a fresh process: settling the neighbours at the first sign-in, and catching up on forty days.</summary>
static class WorldTimes
{
    public static int Run(string population)
    {
        var folder = Directory.CreateTempSubdirectory("world-").FullName;
        using (var world = new World(new() { Data = folder, Seed = 1, Population = Enum.Parse<Population>(population, ignoreCase: true) }))
        {
            Print($"{population} moves in", () => world.Act(0, call =>
            {
                var account = Players.Create(call);
                Neighbours.Settle(call);
                return account.Owner;
            }));
            Print("forty days pass", () => world.Move(TimeSpan.FromDays(40)));
        }
        Directory.Delete(folder, recursive: true);
        return 0;
    }

    static void Print(string what, Action work)
    {
        var watch = Stopwatch.StartNew();
        var begun = FrameTimes.ThreadTime();
        work();
        Console.WriteLine($"{what,-24}{watch.ElapsedMilliseconds,8} ms, {FrameTimes.ThreadTime() - begun:0} of them on its thread");
    }
}
