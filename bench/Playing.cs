using Desktop;

namespace Bench;

static class Playing
{
    /// <summary>
    /// Plays a script with every frame painted, then measures in the running game. Only a failed script is printed.
    /// </summary>
    public static int After(string[] script, Action<Drive> measure)
    {
        var console = Console.Out;
        var steps = new StringWriter();
        Console.SetOut(steps);
        var exitCode = Drive.Run([.. script, "stats"], afterwards: drive =>
        {
            Console.SetOut(console);
            measure(drive);
        });
        Console.SetOut(console);
        if (exitCode != 0) Console.Write(steps);
        return exitCode;
    }
}
