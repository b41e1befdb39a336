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

    /// <summary>Makes the folder, checks that it can be written, and has the engine keep its files there.</summary>
    public static void Use(string folder)
    {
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

    static void Check(string folder, Action use)
    {
        if (File.Exists(folder)) throw new StartException($"The data folder {folder} is a file.");

        try
        {
            use();
        }
        catch (UnauthorizedAccessException)
        {
            throw new StartException($"This user may not write to the data folder {folder}.");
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
