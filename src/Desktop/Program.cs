using Desktop;
using Engine;

if (CommandLine.AsksForHelp(args))
{
    Console.Write(CommandLine.Help);
    return 0;
}

try
{
    var line = CommandLine.Parse(args);
    return line.Script is { } script
        ? Drive.Run(File.ReadAllLines(script), line.Data, line.Shots, scene: line.Scene)
        : await PlayAsync(line);
}
catch (StartException refusal)
{
    Console.Error.WriteLine(refusal.Message);
    return 1;
}

static async Task<int> PlayAsync(CommandLine line)
{
    var data = line.Data ?? DataFolder.Default;
    // Not awaited, since windows belong to the thread that the program began on.
    if (SecondStart.TryLeaveToAsync(data, line.Link).GetAwaiter().GetResult()) return 0;

    var refusal = TryUse(data);
    if (refusal is null)
    {
        var log = new LogFile(data);
        Log.Written += log.Write;
        AppDomain.CurrentDomain.UnhandledException += (_, crash) => log.Write($"The program has crashed: {crash.ExceptionObject}");
    }

    await using var game = new Game(data) { FirstScene = line.Scene };
    // Somebody who starts the game from the desktop reads no terminal, so the window tells what is wrong with the folder.
    var started = refusal is null ? Task.Run(game.StartServerAsync) : Task.FromException(refusal);
    using var secondStart = refusal is not null ? null : SecondStart.Await(data, link => Loop.Post(() =>
    {
        Device.Raise();
        Follow(link);
    }));
    var hasWindow = false;
    var exitCode = Device.Run(OpenAsync, title: "クエンロウビヴァル", id: "nestaval");
    const string NoDisplay = "Without a display the game can only be played by a script: see ./drive and docs/scripts.md.";
    if (!hasWindow) Console.Error.WriteLine(refusal?.Message ?? NoDisplay);

    // Without a window the program ends before its server has started.
    await started.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
    return exitCode;

    Task OpenAsync()
    {
        hasWindow = true;
        if (line.Trace is { } trace) NewScreens.TraceTo(trace);
        Follow(line.Link);
        return game.OpenAsync(started);
    }

    static void Follow(string link)
    {
        if (link != "") Game.FollowAsync(link).Forget();
    }

    static StartException? TryUse(string data)
    {
        try
        {
            DataFolder.Use(data);
            return null;
        }
        catch (StartException refusal)
        {
            Files.Use(null);
            return refusal;
        }
    }
}
