/*
 * Measures how much processor time the world needs to catch up on forty days, in one move and in
 * forty. Measure builds a new world in a temporary folder for each way, MoveIn settles a player
 * there, and the clock starts after that. Run returns 1 if the single move takes more than
 * MostSeconds; the daily figure is printed but not judged.
 */
using Varnel.Ostrel.Server;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.World;

namespace Bench;

/// <summary>The processor time of the server's agenda for forty days in the town, with a player who has twenty friends.</summary>
static class FortyDays
{
    const int Days = 40, Friends = 20;
    const double MostSeconds = 2;

    public static int Run()
    {
        var atOnce = Measure(stride: Days);
        Console.WriteLine(FormattableString.Invariant($"{Days} days at once    {atOnce:0.00} s"));
        Console.WriteLine(FormattableString.Invariant($"{Days} days one by one {Measure(stride: 1) / Days:0.000} s a day"));
        return atOnce > MostSeconds ? 1 : 0;
    }

    static double Measure(int stride)
    {
        // A folder of its own for each measurement, so that the second doesn't start from the
        // first one's data.
        var folder = Directory.CreateTempSubdirectory("agenda-");
        try
        {
            // Disposed at the end of the try block, before the finally block deletes the folder it
            // works in.
            using var world = new World(new() { Data = folder.FullName, NewPlayer = NewPlayer.Room, Seed = 1, Log = Console.WriteLine });
            MoveIn(world);
            var before = Environment.CpuUsage.TotalTime;
            // A stride of 40 moves once by forty days, a stride of 1 moves forty times by one day.
            for (var day = 0; day < Days; day += stride) world.Move(TimeSpan.FromDays(stride));
            return (Environment.CpuUsage.TotalTime - before).TotalSeconds;
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    /// <summary>
    /// The inner Act creates the player and returns the owner, as whom the outer one then acts.
    /// </summary>
    static void MoveIn(World world) => world.Act(world.Act(0, call => Players.Create(call).Owner), call =>
    {
        Settlement.Begin(call);
        foreach (var greeter in Hooks.Of<IFirstArrival>()) greeter.Arrive(call);
        Neighbours.Befriend(call, Friends);
    });
}
