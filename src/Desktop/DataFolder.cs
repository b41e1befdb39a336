namespace Desktop;

using System.Text;
using System.Text.RegularExpressions;
using Engine;

/// <summary>The folder of the player's data. It holds the key to the account, so other users must not look into it.</summary>
static partial class DataFolder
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

    /// <summary>Deletes what a stopped server has stored, and nothing else: backups stay, and what was set aside as damaged.</summary>
    public static void DeleteWorld(string serverFolder)
    {
        var world = Find(serverFolder, "*").Where(file => WorldFile.IsMatch(Path.GetFileName(file)));
        var pictures = Find(Path.Combine(serverFolder, "pictures"), "*").Where(file => PictureFile.IsMatch(Path.GetFileName(file)));
        foreach (var file in world.Concat(pictures).ToList()) File.Delete(file);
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
        || HoldsWorld(ServerIn(folder))
        || Find(Path.Combine(folder, "data"), "prefs.copy.json*").Any()
        || Directory.Exists(Path.Combine(folder, "cache", "lmc"))
        || new DirectoryInfo(folder).EnumerateFileSystemInfos().All(IsRest);

    static IEnumerable<string> Find(string folder, string files) => Directory.Exists(folder) ? Directory.EnumerateFiles(folder, files) : [];

    [GeneratedRegex(@"^world(\.copy)?\.db(-wal|-shm|-journal|\.next)?$")]
    private static partial Regex WorldFile { get; }

    [GeneratedRegex(@"^[0-9a-f]{24}([0-9a-f]{8})?\.(png|jpg)$")]
    private static partial Regex PictureFile { get; }

    /// <summary>Other programs may call their database a world, too. A start that was killed at once leaves one without content.</summary>
    static bool HoldsWorld(string serverFolder)
    {
        var files = Find(serverFolder, "world.*db*").Where(file => !file.EndsWith("-journal", StringComparison.Ordinal))
            .Select(ReadStart).ToList();
        return files.Exists(file => file.Contains("(type TEXT, owner INTEGER, id TEXT")) || (files.Count > 0 && files.TrueForAll(IsBlank));
    }

    static bool IsBlank(string file)
    {
        const int CountOfTables = 103;
        return file == ""
            || (file.StartsWith("SQLite format 3", StringComparison.Ordinal) && file.Skip(CountOfTables).Take(2).All(part => part == '\0'));
    }

    static string ReadStart(string file)
    {
        const int LargestPage = 65536;
        using var stream = File.OpenRead(file);
        var start = new byte[LargestPage];
        return Encoding.Latin1.GetString(start, 0, stream.ReadAtLeast(start, start.Length, throwOnEndOfStream: false));
    }

    /// <summary>All that is left of a game when its player has deleted the rest, or when its first start was killed.</summary>
    static bool IsRest(FileSystemInfo entry) => entry.Name switch
    {
        "pictures" or "clock" or "errors.log" or "errors.old.log" => true,
        "cache" or "data" or "server" => entry is DirectoryInfo part && part.EnumerateFiles("*", SearchOption.AllDirectories).All(IsProbe),
        "links" => entry is FileInfo { Length: 0, DirectoryName: { } folder } && Directory.Exists(ServerIn(folder)),
        _ => IsProbe(entry),
    };

    static bool IsProbe(FileSystemInfo entry) => entry.Name.StartsWith(".probe-", StringComparison.Ordinal);

    static void Check(string folder, Action use)
    {
        if (File.Exists(folder)) throw new StartException($"The data folder {folder} is a file.");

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
