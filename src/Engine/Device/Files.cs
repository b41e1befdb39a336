namespace Engine;

/// <summary>
/// The folders that belong to the game. Until <see cref="Use"/> names one, they lie in a temporary folder that goes with the process.
/// </summary>
public static class Files
{
    /// <summary>A failed write frees its space again, so a full disk is seldom full to the last byte.</summary>
    const long LeastRoom = 24 << 20;

    static string? root;

    static string Root => root ??= OpenTemporary();

    /// <summary>Persistent data.</summary>
    public static string Data => Folder("data");

    /// <summary>Data that can be downloaded again.</summary>
    public static string Cache => Folder("cache");

    /// <summary>Pictures that the player has saved.</summary>
    public static string Pictures => Folder("pictures");

    /// <summary>Whether too little room is left for a download; it explains a failed write.</summary>
    public static bool IsDiskFull => IsFull(Root);

    /// <summary>Whether too little room is left on the disk of a folder, which may not exist yet.</summary>
    public static bool IsFull(string path)
    {
        var folder = new DirectoryInfo(path);
        while (!folder.Exists && folder.Parent is { } parent) folder = parent;
        return new DriveInfo(folder.FullName) is { IsReady: true, TotalSize: > 0, AvailableFreeSpace: < LeastRoom };
    }

    /// <summary>Everything kept from now on lies below this folder, and what it holds is read anew.</summary>
    /// <param name="folder">Null for a temporary one again.</param>
    public static void Use(string? folder)
    {
        root = folder is null ? null : Path.GetFullPath(folder);
        Prefs.Forget();
        Notifications.Forget();
    }

    internal static bool Owns(string path)
    {
        var full = Path.GetFullPath(path);
        return full.StartsWith(Root + Path.DirectorySeparatorChar, StringComparison.Ordinal);
    }

    static string Folder(string name) => Directory.CreateDirectory(Path.Combine(Root, name)).FullName;

    static string OpenTemporary()
    {
        var folder = Directory.CreateTempSubdirectory("game-").FullName;
        AppDomain.CurrentDomain.ProcessExit += (_, _) =>
        {
            if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
        };
        return folder;
    }
}
