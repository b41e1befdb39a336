using System.Globalization;
using Engine;
using Varnel.Ostrel;

namespace Desktop;

/// <summary>Plays a script on the real game and its real server, without a display.</summary>
public static class Drive
{
    /// <param name="data">Kept; without one the player's data are temporary.</param>
    public static int Run(string script, string? data) => Run(File.ReadLines(script), data, Console.Out) ? 0 : 1;

    public static bool Run(IEnumerable<string> script, string? data, TextWriter output)
    {
        var folder = data ?? Directory.CreateTempSubdirectory("drive-").FullName;
        try
        {
            using var phone = Headless.Start();
            Files.Use(folder);
            var clock = new MovableClock();
            var game = new Game(folder, clock);
            game.OpenAsync(Task.Run(game.StartServerAsync)).Forget();
            try
            {
                return NewDriver(phone, game, clock, folder, output).Run(script);
            }
            finally
            {
                Wait(game.StopServerAsync);
            }
        }
        finally
        {
            if (data == null) Directory.Delete(folder, recursive: true);
        }
    }

    static Driver NewDriver(Headless phone, Game game, MovableClock clock, string folder, TextWriter output)
    {
        var driver = new Driver(phone, output);
        driver["wait"] = rest =>
        {
            var parts = rest.Split(' ');
            var (what, seconds) = parts.Length > 1 && double.TryParse(parts[^1], CultureInfo.InvariantCulture, out var given)
                ? (string.Join(' ', parts[..^1]), given) : (rest, 20);
            if (!phone.Until(() => IsScene(what) || phone.Find(what) != null, seconds)) throw new InvalidOperationException($"'{what}' didn't come within {seconds} s");
        };
        driver["offline"] = _ => Wait(game.StopServerAsync);
        driver["online"] = _ => Wait(game.StartServerAsync);
        driver["later"] = rest =>
        {
            clock.Move(rest switch
            {
                [.. var days, 'd'] => TimeSpan.FromDays(double.Parse(days, CultureInfo.InvariantCulture)),
                [.. var hours, 'h'] => TimeSpan.FromHours(double.Parse(hours, CultureInfo.InvariantCulture)),
                [.. var minutes, 'm'] => TimeSpan.FromMinutes(double.Parse(minutes, CultureInfo.InvariantCulture)),
                _ => throw new InvalidOperationException("It takes a time such as 1d, 6h or 30m"),
            });
            ToTitle(phone);
        };
        driver["fresh"] = _ =>
        {
            Provider.DeleteUser();
            Wait(game.StopServerAsync);
            Directory.Delete(Path.Combine(folder, "server"), recursive: true);
            Wait(game.StartServerAsync);
            ToTitle(phone);
        };
        return driver;
    }

    static IApplicationProvider Provider => ApplicationManager.Provider ?? throw new InvalidOperationException("The game hasn't started");

    static bool IsScene(string name) => ApplicationManager.Provider is { } provider
        && provider.SceneHandler.CurrentScene.ToString() == name && !provider.LayerHandler.ExistsCurtain();

    static void ToTitle(Headless phone)
    {
        Provider.SceneHandler.LoadScene(SceneType.Title);
        phone.Run(0.1);
        if (!phone.Until(() => IsScene(nameof(SceneType.Title)))) throw new InvalidOperationException("The title didn't come");
    }

    /// <summary>The server works on other threads, so the loop can stand still.</summary>
    static void Wait(Func<Task> work) => Task.Run(work).GetAwaiter().GetResult();
}
