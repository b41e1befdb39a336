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

    /// <summary>
    /// Deletes a stopped server's world and nothing else. Its pictures stay: nobody could tell them from others that a player keeps there.
    /// </summary>
    public static void DeleteWorld(string serverFolder)
    {
        foreach (var file in (string[])["world.db", "world.copy.db"])
            foreach (var side in (string[])["", "-wal", "-shm", "-journal", ".next"]) File.Delete(Path.Combine(serverFolder, file + side));
    }

    /// <summary>
    /// Makes the folder, checks that it can be written, and has the engine keep its files there. One that holds other things is refused, and
    /// stays as it is.
    /// </summary>
    public static void Use(string folder)
    {
        Check(folder, () =>
        {
            if (!IsOwn(folder))
                throw new StartException(
                    $"The data folder {folder} holds things that aren't this game's; it must be new, empty or the game's own.",
                    "データのフォルダーに、\nゲーム以外のものが入っています。\n空のフォルダーをお使いください。");

            Files.Use(folder);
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

    /// <summary>Other things may lie beside a world. Without one there may only be what its player or a killed start has left.</summary>
    static bool IsOwn(string folder) => !Directory.Exists(folder)
        || File.Exists(Path.Combine(ServerIn(folder), "world.db"))
        || File.Exists(Path.Combine(ServerIn(folder), "world.copy.db"))
        || new DirectoryInfo(folder).EnumerateFileSystemInfos().All(entry => entry.Name
            is "cache" or "clock" or "data" or "errors.log" or "errors.old.log" or "links" or "pictures" or "server"
            || entry.Name.StartsWith(".probe-", StringComparison.Ordinal));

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
