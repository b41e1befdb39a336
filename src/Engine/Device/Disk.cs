namespace Engine;

using System.Runtime.InteropServices;

/// <summary>Replaces small files in one step, so that a crash leaves the old or the new one.</summary>
public static partial class Disk
{
    public static void Replace(string path, ReadOnlySpan<byte> content, bool flush = true)
    {
        var next = path + ".next";
        using (var file = new FileStream(next, FileMode.Create, FileAccess.Write, FileShare.None, 0))
        {
            file.Write(content);
            file.Flush(flushToDisk: flush);
        }
        File.Move(next, path, overwrite: true);
        if (flush) FlushFolder(Path.GetDirectoryName(path)!);
    }

    /// <summary>Keeps a copy of a file that can't be read, for whoever wants to look at it, before the file is replaced.</summary>
    public static string SetAside(string path, string reason)
    {
        var aside = $"{path}.damaged-{DateTime.UtcNow:yyyyMMddHHmmssfff}";
        File.Copy(path, aside, overwrite: true);
        Log.Error($"{path} can't be read and was kept as {Path.GetFileName(aside)}: {reason}");
        return aside;
    }

    // A renamed file only survives a power cut once its folder is written too, and .NET opens no folders.
    static void FlushFolder(string folder)
    {
        if (OperatingSystem.IsWindows()) return;

        var handle = Open(folder, 0);
        if (handle < 0) return;

        Sync(handle);
        Close(handle);
    }

    [LibraryImport("libc", EntryPoint = "open", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int Open(string path, int flags);

    [LibraryImport("libc", EntryPoint = "fsync")]
    private static partial int Sync(int handle);

    [LibraryImport("libc", EntryPoint = "close")]
    private static partial int Close(int handle);
}
