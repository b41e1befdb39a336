/*
 * Runs a script of words against a game and a server in this process, and reports whether it
 * succeeded. The static Run picks the data folder; the other one starts phone, game and server,
 * lets a Driver play the lines, and does so again after each "restart". NewDriver ties the words
 * to their actions, which mostly step the phone until something shows, or fail with an exception.
 * The server reports its calls through Hear into a queue, from which "heard" takes them.
 */
using System.Collections.Concurrent;
using System.Globalization;
using Engine;
using Varnel.Ostrel;

namespace Desktop;

/// <summary>Plays a script on the real game and its real server, without a display.</summary>
public sealed class Drive
{
    const double Patience = 20;

    readonly string folder;
    readonly TextWriter output;
    readonly bool paints;
    /// <summary>
    /// Made once for all passes of Run, so time that "later" has skipped stays skipped after a
    /// "restart".
    /// </summary>
    readonly MovableClock clock = new();
    /// <summary>
    /// Filled from the server's threads while the script's loop empties it, hence a concurrent
    /// queue.
    /// </summary>
    readonly ConcurrentQueue<string> calls = new();
    Headless phone = null!;
    Game game = null!;

    Drive(string folder, TextWriter output, bool paints) => (this.folder, this.output, this.paints) = (folder, output, paints);

    /// <param name="data">Kept; without one the player's data are temporary.</param>
    public static int Run(string script, string? data) => Run(File.ReadAllLines(script), data, Console.Out) ? 0 : 1;

    public static bool Run(string[] script, string? data, TextWriter output)
    {
        // Painting takes most of the time, so only a script that measures has every frame painted.
        var paints = script.Any(line => line.Trim() == "stats");
        var folder = data ?? Directory.CreateTempSubdirectory("drive-").FullName;
        try
        {
            return new Drive(folder, output, paints).Run(script);
        }
        finally
        {
            if (data == null) Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>The word "restart" ends the program and starts it anew with the same data.</summary>
    bool Run(string[] script)
    {
        // Where the next pass goes on in the script; the driver's position is kept here because
        // each pass makes a new driver.
        var line = 0;
        bool succeeded, restart;
        do
        {
            restart = false;
            using var started = phone = Headless.Start();
            Files.Use(folder);
            game = new Game(folder, clock, Hear);
            game.OpenAsync(Task.Run(game.StartServerAsync)).Forget();
            try
            {
                var driver = NewDriver();
                phone.Paints = paints;
                // Quitting ends only this driver's run. The flag then sends the loop into another
                // pass, whose result replaces this one's.
                driver["restart"] = _ =>
                {
                    restart = true;
                    driver.Quit();
                };
                succeeded = driver.Run(script, line);
                line = driver.Line;
            }
            finally
            {
                // Runs after a failure too. The server must have stopped before the next pass
                // opens the same folder or the caller deletes it.
                Wait(game.StopServerAsync);
            }
        }
        while (restart);
        return succeeded;
    }

    Driver NewDriver() => new(phone, output)
    {
        ["wait"] = rest =>
        {
            var (what, seconds) = SplitSeconds(rest);
            Wait(what, seconds);
        },
        ["enter"] = _ => Enter(),
        ["heard"] = rest =>
        {
            var (what, seconds) = SplitSeconds(rest);
            var heard = false;
            // TakeCall drops the calls it passes over, so several "heard" must follow the order of
            // the calls. Calls that came before this word count as well, if no earlier "heard" has
            // taken them.
            if (!phone.Until(() => heard |= TakeCall(what), seconds)) throw new InvalidOperationException($"The server wasn't asked for '{what}' within {seconds} s");
        },
        ["avatars"] = rest => AvatarWords.Avatars(phone, game.Server.World, rest),
        ["offline"] = _ => Wait(game.StopServerAsync),
        ["online"] = _ => Wait(game.StartServerAsync),
        ["rule"] = rest =>
        {
            if (rest.Split(' ', 2) is not [var place, var value]) throw new InvalidOperationException("It takes a rule and its value: rule client.maintenance true");

            game.Server.World.ChangeRule(place, value);
        },
        ["link"] = rest =>
        {
            if (rest.Split(' ') is not [var id, var password]) throw new InvalidOperationException("It takes a login id and a password");

            var linking = Provider.Session!.LinkAsync(id, password, null, null);
            phone.Until(() => linking.IsCompleted);
        },
        ["later"] = rest =>
        {
            // The last character is the unit and the rest a number, so "1.5h" moves the clock by
            // 90 minutes.
            clock.Move(rest switch
            {
                [.. var days, 'd'] => TimeSpan.FromDays(double.Parse(days, CultureInfo.InvariantCulture)),
                [.. var hours, 'h'] => TimeSpan.FromHours(double.Parse(hours, CultureInfo.InvariantCulture)),
                [.. var minutes, 'm'] => TimeSpan.FromMinutes(double.Parse(minutes, CultureInfo.InvariantCulture)),
                _ => throw new InvalidOperationException("It takes a time such as 1d, 6h or 30m"),
            });
            ToTitle();
        },
        ["fresh"] = rest =>
        {
            // "fresh server" renews only the server, "fresh device" only the player's user, and
            // anything else, such as "fresh" alone, both.
            if (rest != "server") Provider.DeleteUser();
            if (rest != "device")
            {
                Wait(game.StopServerAsync);
                Directory.Delete(Path.Combine(folder, "server"), recursive: true);
                Wait(game.StartServerAsync);
            }
            ToTitle();
        },
    };

    static IApplicationProvider Provider => ApplicationManager.Provider ?? throw new InvalidOperationException("The game hasn't started");

    /// <summary>
    /// False while a curtain covers the scene, so waiting for a scene also waits until it is
    /// uncovered.
    /// </summary>
    static bool IsScene(string name) => ApplicationManager.Provider is { } provider
        && provider.SceneHandler.CurrentScene.ToString() == name && !provider.LayerHandler.ExistsCurtain();

    /// <summary>The shortest way into the room, for a new player and for a known one.</summary>
    void Enter()
    {
        Wait(nameof(SceneType.Title));
        // The sign-up button tells a new player from a known one, who has only to start.
        if (phone.Find("signupButton") != null)
        {
            Tap("signupButton");
            Tap("同意する");
        }
        else Tap("startButton");

        // Either the room or a question about downloading may come first. A timeout is ignored
        // here, since the last wait fails if the room doesn't come.
        phone.Until(() => IsScene(nameof(SceneType.Pot)) || phone.Find("データダウンロード") != null, Patience);
        if (phone.Find("データダウンロード") != null) Tap("はい");
        Wait(nameof(SceneType.Pot), 2 * Patience);

        void Tap(string what)
        {
            Wait(what);
            phone.Run(0.4);
            phone.Tap(what);
        }
    }

    /// <summary>
    /// Takes the name of a scene or of something on the screen, whichever is met first.
    /// </summary>
    void Wait(string what, double seconds = Patience)
    {
        if (!phone.Until(() => IsScene(what) || phone.Find(what) != null, seconds)) throw new InvalidOperationException($"'{what}' didn't come within {seconds} s");
    }

    void Hear(string call)
    {
        calls.Enqueue(call);
        if (call.Contains("failed: ")) Log.Error(call);
    }

    bool TakeCall(string what)
    {
        while (calls.TryDequeue(out var call))
            if (call.Contains(what)) return true;
        return false;
    }

    void ToTitle()
    {
        Provider.SceneHandler.LoadScene(SceneType.Title);
        // Lets the load begin; a script that is already at the title could otherwise pass the
        // check below with the old scene.
        phone.Run(0.1);
        if (!phone.Until(() => IsScene(nameof(SceneType.Title)), Patience)) throw new InvalidOperationException("The title didn't come");
    }

    /// <summary>
    /// "startButton 5" gives 5 seconds, "startButton" alone the usual 20. A number at the end is
    /// always read as seconds, so waiting for the text "Level 3" takes "Level 3 20".
    /// </summary>
    static (string What, double Seconds) SplitSeconds(string rest) =>
        rest.LastIndexOf(' ') is > 0 and var space && double.TryParse(rest[(space + 1)..], CultureInfo.InvariantCulture, out var seconds) ? (rest[..space], seconds) : (rest, Patience);

    /// <summary>The server works on other threads, so the loop can stand still.</summary>
    static void Wait(Func<Task> work) => Task.Run(work).GetAwaiter().GetResult();
}
