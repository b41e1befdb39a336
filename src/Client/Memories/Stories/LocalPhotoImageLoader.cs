namespace Varnel.Ostrel.Memories;

using System.Globalization;

/// <summary>Keeps the photos that were shot on this device: a folder for each day, a file for each story.</summary>
/// <param name="cacheDay">Folders of this age go, once the server's time is known.</param>
public sealed class LocalPhotoImageLoader(string savePath, int cacheDay)
{
    const string DayFormat = "yyyyMMdd";
    const int LongestId = 100;

    bool isPruned;

    public bool Exist(string id, DateTime date) => File.Exists(ToPath(id, date));

    public void SaveTexture(string id, DateTime date, byte[] data)
    {
        if (ToPath(id, date) is not { } path) return;

        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        Disk.Replace(path, data, flush: false);
    }

    /// <summary>The picture belongs to the caller. Null if there is none, or if the file is damaged.</summary>
    public Texture? LoadTexture(string id, DateTime date) => Exist(id, date) ? Texture.Decode(File.ReadAllBytes(ToPath(id, date)!)) : null;

    public void DeleteCahce()
    {
        foreach (var folder in DayFolders()) Directory.Delete(folder, recursive: true);
    }

    /// <summary>Ids come from the server; one that is no plain file name has no place on the disk.</summary>
    string? ToPath(string id, DateTime date)
    {
        if (!isPruned && TimeUtility.IsValid) Prune(TimeUtility.CurrentUtc.ToLocal());

        var isPlain = id.Length is > 0 and <= LongestId && id.All(sign => char.IsAsciiLetterOrDigit(sign) || sign is '-' or '_');
        return isPlain ? Path.Combine(savePath, date.ToString(DayFormat, CultureInfo.InvariantCulture), id) : null;
    }

    void Prune(DateTime now)
    {
        isPruned = true;
        try
        {
            foreach (var folder in DayFolders())
            {
                var isDay = DateTime.TryParseExact(Path.GetFileName(folder), DayFormat, CultureInfo.InvariantCulture, default, out var day);
                if (isDay && (now - day).TotalDays >= cacheDay) Directory.Delete(folder, recursive: true);
            }
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Note($"Old photos stay: {failure.Message}");
        }
    }

    string[] DayFolders() => Directory.Exists(savePath) ? Directory.GetDirectories(savePath) : [];
}
