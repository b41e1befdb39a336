/*
 * Brings the game from the title into a room, follows links, and restarts game or server with
 * other options or data. Words that change the server's options or delete its world first settle
 * the drive, then stop the server, make the change and start it again. Restart instead passes
 * drive.Restart an action on the data folder, and can put a packed save in place of the world
 * there.
 */
namespace Desktop;

using System.Formats.Tar;
using System.IO.Compression;
using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Server;

/// <summary>Words that start the game, lead into it and through it.</summary>
static class WayIn
{
    /// <summary>The shortest way past the title, for a new player and for a known one.</summary>
    [Word("enter")]
    public static void Enter(Drive drive, string rest)
    {
        const string Download = "データダウンロード";
        var phone = drive.Phone;
        // The scene alone isn't enough: while a curtain is up, the player isn't in yet.
        bool IsIn() => !new[] { SceneType.Unknown, SceneType.Start, SceneType.Title }.Contains(drive.Provider.SceneHandler.CurrentScene)
            && !drive.Provider.LayerHandler.ExistsCurtain();

        drive.Driver.Wait(nameof(SceneType.Title), drive.IsScene, "didn't come");
        // The sign-up button tells a new player, who must also agree to the terms, from a known
        // one.
        if (phone.Find("signupButton") != null)
        {
            drive.Driver.Tap("signupButton");
            drive.Driver.Tap("同意する");
        }
        else drive.Driver.Tap("startButton");

        // Either the room or the question about the download ends this wait. Its result isn't
        // looked at, because the last wait reports a failure.
        phone.Until(() => IsIn() || phone.Find(Download) != null, Drive.Patience);
        if (phone.Find(Download) != null) drive.Driver.Tap("はい");
        drive.Driver.Wait("The room 120", _ => IsIn(), "didn't come");
    }

    [Word("open")]
    static void Open(Drive drive, string link)
    {
        if (link.Contains("://"))
        {
            // Not awaited: the word ends before the link has been followed, and a script must wait
            // for the outcome itself.
            Game.FollowAsync(link).Forget();
            return;
        }

        var service = drive.Provider.Service;
        // Resolved before it is acted on, so that a link without a target fails with a clear
        // message.
        if (service.DeepLinkResolver(link).Scheme == null) throw new InvalidOperationException($"'{link}' leads nowhere from here");

        service.DeepLinkAction(link);
        drive.Phone.Step();
    }

    [Word("link")]
    static void Link(Drive drive, string rest)
    {
        if (rest.Split(' ') is not [var id, var password]) throw new InvalidOperationException("It takes a login id and a password");

        // Needs a session to be there already.
        drive.Finish(drive.Provider.Session!.LinkAsync(id, password, null, null));
    }

    /// <summary>
    /// "with" copies the options and changes one, so "popups" followed by "boards" leaves both on.
    /// </summary>
    [Word("popups")]
    static void Popups(Drive drive, string rest) => RestartServer(drive, drive.Game.Options with { Popups = true });

    [Word("boards")]
    static void Boards(Drive drive, string rest) => RestartServer(drive, drive.Game.Options with { LoginBoards = true });

    [Word("pickups")]
    static void Pickups(Drive drive, string rest) => RestartServer(drive, drive.Game.Options with { PickupPhotos = true });

    public static void RestartServer(Drive drive, ServerOptions options)
    {
        var game = drive.Game;
        drive.Settle();
        Drive.Await(game.StopServerAsync);
        // Set between stop and start, so that the new server begins with these options.
        game.Options = options;
        Drive.Await(game.StartServerAsync);
    }

    /// <summary>
    /// The switch only chooses what to do to the data folder; null leaves it alone. IsSave is asked
    /// at once, so a wrong save fails before any restart. "damaged a b" overwrites both files with
    /// the word "damaged".
    /// </summary>
    [Word("restart")]
    static void Restart(Drive drive, string rest) => drive.Restart(rest.Split(' ') switch
    {
        [""] => null,
        ["without", var file] => folder => File.Delete(Path.Combine(folder, file)),
        ["damaged", .. var files] => folder => Array.ForEach(files, file => File.WriteAllText(Path.Combine(folder, file), "damaged")),
        ["from", var save] when IsSave(save) => folder => Unpack(save, folder),
        ["from", var other] => throw new InvalidOperationException($"{other} is no save"),
        _ => throw new InvalidOperationException("It takes nothing, 'without' or 'damaged' and a file of the data folder, or 'from' and a save"),
    });

    /// <summary>
    /// A save is known by the world's database inside it. Both spellings count, since a tar may
    /// store its paths with or without "./".
    /// </summary>
    static bool IsSave(string file)
    {
        using var save = new TarReader(Open(file));
        var holdsWorld = false;
        while (save.GetNextEntry() is { } entry) holdsWorld |= entry.Name is "server/world.db" or "./server/world.db";
        return holdsWorld;
    }

    static void Unpack(string save, string folder)
    {
        // The old world stays until the new one has found room on the disk.
        var unpacked = Directory.CreateDirectory(Path.Combine(folder, $"unpacked-{Environment.ProcessId}")).FullName;
        // The temporary folder lies inside the data folder, and its name holds the process id.
        try
        {
            using (var packed = Open(save)) TarFile.ExtractToDirectory(packed, unpacked, overwriteFiles: false);
            // Reached only when everything is unpacked: a broken archive throws before this, and
            // the old world stays.
            DataFolder.DeleteWorld(DataFolder.ServerIn(folder));
            foreach (var file in Directory.GetFiles(unpacked, "*", SearchOption.AllDirectories))
            {
                // The path below the temporary folder is kept, so its server/world.db lands in the
                // folder's own server/world.db. Files that the save doesn't have are left as they
                // are, apart from the deleted world.
                var place = Path.Combine(folder, Path.GetRelativePath(unpacked, file));
                Directory.CreateDirectory(Path.GetDirectoryName(place)!);
                File.Move(file, place, overwrite: true);
            }
        }
        finally
        {
            // Runs after a failure too, so no half-unpacked copy is left behind.
            Directory.Delete(unpacked, recursive: true);
        }
    }

    /// <summary>
    /// The caller must dispose the stream, which closes the file as well.
    /// </summary>
    static GZipStream Open(string save) => new(File.OpenRead(save), CompressionMode.Decompress);

    [Word("fresh")]
    static void Fresh(Drive drive, string what)
    {
        // Nothing after the word means both device and server; "tutorial" and "crowd" also renew
        // both, with other options.
        if (what is not ("" or "device" or "server" or "tutorial" or "crowd"))
            throw new InvalidOperationException("It takes device, server, tutorial or crowd");

        var game = drive.Game;
        drive.Phone.Until(() => drive.Provider.Session != null, Drive.Patience);
        // Rooms make calls by themselves, which would fail for a player who is gone.
        if (drive.Provider.SceneHandler.CurrentScene is SceneType.Pot or SceneType.PotVisit) drive.ToTitle();
        // "server" alone keeps the user on the device, while the world is made anew.
        if (what != "server") drive.Provider.DeleteUser();
        if (what != "device")
        {
            drive.Settle();
            Drive.Await(game.StopServerAsync);
            // The world is deleted only while the server is stopped, so that it isn't in use.
            DataFolder.DeleteWorld(game.Options.Data);
            // Both options are set each time, so a plain "fresh" after "fresh crowd" goes back to
            // Town and Room.
            game.Options = game.Options with
            {
                NewPlayer = what == "tutorial" ? NewPlayer.Tutorial : NewPlayer.Room,
                Population = what == "crowd" ? Population.Crowd : Population.Town,
            };
            Drive.Await(game.StartServerAsync);
        }
        drive.ToTitle();
    }
}
