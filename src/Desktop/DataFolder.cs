namespace Desktop;

using Engine;

/// <summary>The folder of the player's data. It holds the key to the account, so other users must not look into it.</summary>
static class DataFolder
{
    const UnixFileMode OwnerOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;

    public static string Default =>
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify)
            is not "" and var home
            ? Path.Combine(home, "nestaval")
            : throw new StartException("This user has no home folder; name one for the data with --data.");

    public static string ServerIn(string folder) => Path.Combine(folder, "server");

    /// <summary>Refuses a folder that is neither missing, empty nor the game's own. It must stay as it is.</summary>
    public static void CheckOwner(string folder) => Check(folder, () =>
    {
        if (!IsOwn(folder))
            throw new StartException(
                $"The data folder {folder} holds things that aren't this game's; it must be new, empty or the game's own.",
                "データのフォルダーに、\nゲーム以外のものが入っています。\n空のフォルダーをお使いください。");
    });

    /// <summary>
    /// Deletes a stopped server's world and nothing else. Its pictures stay: nobody could tell them from others that a player keeps there.
    /// </summary>
    public static void DeleteWorld(string serverFolder)
    {
        foreach (var file in (string[])["world.db", "world.copy.db"])
            foreach (var side in (string[])["", "-wal", "-shm", "-journal", ".next"]) File.Delete(Path.Combine(serverFolder, file + side));
    }

    /// <summary>Makes the folder, checks that it can be written, and has the engine keep its files there.</summary>
    public static void Use(string folder)
    {
        CheckOwner(folder);
        Files.Use(folder);
        Check(folder, () =>
        {
            var isNew = !Directory.CreateDirectory(folder).EnumerateFileSystemInfos().Any();
            Probe(folder);

            // A folder that holds other things as well keeps its rights.
            if (isNew) MakePrivate(folder);
            MakePrivate(Files.Data);
            MakePrivate(Directory.CreateDirectory(ServerIn(folder)).FullName);
        });

        // Without it the game would wait for its pictures for ever.
        var cache = Path.Combine(folder, "cache");
        Check(cache, () => Probe(Files.Cache));
        foreach (var part in Directory.GetDirectories(cache)) Check(part, () => Probe(part));
    }

    static bool IsOwn(string folder) => !Directory.Exists(folder)
        || Find(ServerIn(folder), "world.*db*").Any(IsWorld)
        || Find(Path.Combine(folder, "data"), "prefs.copy.json*").Any()
        || Directory.Exists(Path.Combine(folder, "cache", "lmc"))
        || new DirectoryInfo(folder).EnumerateFileSystemInfos().All(IsRest);

    static IEnumerable<string> Find(string folder, string files) => Directory.Exists(folder) ? Directory.EnumerateFiles(folder, files) : [];

    /// <summary>Other programs may call their database a world, too.</summary>
    static bool IsWorld(string file)
    {
        const int FirstPages = 16384;
        using var database = File.OpenRead(file);
        var start = new byte[FirstPages];
        database.ReadAtLeast(start, start.Length, throwOnEndOfStream: false);
        return start.AsSpan().IndexOf("(type TEXT, owner INTEGER, id TEXT"u8) >= 0;
    }

    /// <summary>All that is left of a game when its player has deleted the rest, or when its first start was killed.</summary>
    static bool IsRest(FileSystemInfo entry) => entry.Name switch
    {
        "pictures" or "clock" or "errors.log" or "errors.old.log" => true,
        "cache" or "data" or "server" => entry is DirectoryInfo part
            && part.EnumerateFiles("*", SearchOption.AllDirectories).All(file => IsProbe(file) || IsBegunWorld(file)),
        "links" => entry is FileInfo { Length: 0, DirectoryName: { } folder } && Directory.Exists(ServerIn(folder)),
        _ => IsProbe(entry),
    };

    /// <summary>It has its first page at most, and no table yet.</summary>
    static bool IsBegunWorld(FileInfo file) =>
        file is { Length: <= 4096, Directory: { Name: "server", Parent: { } folder } }
        && file.Name.StartsWith("world.db", StringComparison.Ordinal) && Directory.Exists(Path.Combine(folder.FullName, "data"))
        && !File.ReadAllText(file.FullName).Contains("CREATE TABLE", StringComparison.OrdinalIgnoreCase);

    static bool IsProbe(FileSystemInfo entry) => entry.Name.StartsWith(".probe-", StringComparison.Ordinal);

    static void Check(string folder, Action use)
    {
        if (File.Exists(folder)) throw new StartException($"The data folder {folder} is no folder.");

        try
        {
            use();
        }
        catch (UnauthorizedAccessException)
        {
            throw new StartException($"This user may not read and write the data folder {folder}.");
        }
        catch (IOException error)
        {
            throw new StartException(Files.IsDiskFull
                ? $"The disk that holds {folder} is full."
                : $"The data folder {folder} can't be used: {error.Message}");
        }
    }

    static void Probe(string folder)
    {
        using (File.Create(Path.Combine(folder, $".probe-{Environment.ProcessId}"), 1, FileOptions.DeleteOnClose)) { }
    }

    static void MakePrivate(string folder)
    {
        if (!OperatingSystem.IsWindows()) File.SetUnixFileMode(folder, OwnerOnly);
    }
}
