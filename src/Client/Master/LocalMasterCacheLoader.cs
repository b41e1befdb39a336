namespace Varnel.Ostrel.Master;

using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Security;
using System.Text;

/// <summary>
/// Ciphered entries, one file each, named "key.hash.date": the hash is a version, the date an expiration.
/// What can't be read is deleted and counts as absent.
/// </summary>
public sealed class LocalMasterCacheLoader
{
    readonly string savePath;
    readonly SecureString pass;

    public LocalMasterCacheLoader(string savePath, SecureString pass)
    {
        this.savePath = savePath;
        this.pass = pass;
        foreach (var file in FindFiles())
            if (Path.GetFileName(file).Split('.').Length != 3) File.Delete(file);
    }

    /// <summary>Whether there is such an entry, readable or not.</summary>
    public bool Exists(string key, long hash, long date) => TryGetCacheFilePath(key, hash, date, out _, out _);

    public bool TryGetCacheData<T>(
        string key, long hash, long date, Func<Stream, T> parser, [NotNullWhen(true)] out T? cache, out long expiration)
        where T : class
    {
        cache = null;
        if (!TryGetCacheFilePath(key, hash, date, out var path, out expiration)) return false;

        try
        {
            using var stream = Open(path, FileMode.Open, key);
            cache = parser(stream);
            return true;
        }
        catch (Exception error)
        {
            Log.Error($"{path} is fetched again: {error.Message}");
            File.Delete(path);
            expiration = 0;
            return false;
        }
    }

    /// <summary>Replaces the entry in one step: until the new one is whole, the old one stays.</summary>
    public void SaveData(string key, long hash, long date, Action<Stream> writer)
    {
        // The name is no entry's, so that a search finds no half file and the next start removes it.
        var fresh = Path.Combine(savePath, key + "_tmp");
        try
        {
            using (var stream = Open(fresh, FileMode.Create, key)) writer(stream);
            var path = ToPath(key, hash, date);
            File.Move(fresh, path, overwrite: true);
            foreach (var old in Find(key))
                if (old != path) File.Delete(old);
        }
        catch
        {
            File.Delete(fresh);
            throw;
        }
    }

    public void Delete(string key)
    {
        foreach (var file in Find(key)) File.Delete(file);
    }

    public void ClearCache()
    {
        foreach (var file in FindFiles()) File.Delete(file);
    }

    string ToPath(string key, long hash, long date) =>
        Path.Combine(savePath, string.Create(CultureInfo.InvariantCulture, $"{key}.{hash}.{date}"));

    /// <summary>The system may have emptied its temporary folders meanwhile.</summary>
    string[] FindFiles() => Directory.GetFiles(Directory.CreateDirectory(savePath).FullName);

    List<string> Find(string key) => [.. FindFiles().Where(file => Path.GetFileName(file).StartsWith(key + ".", StringComparison.Ordinal))];

    bool TryGetCacheFilePath(string key, long hash, long date, [NotNullWhen(true)] out string? path, out long expiration)
    {
        path = null;
        expiration = 0;
        var dates = new SortedList<long, string>();
        foreach (var file in Find(key))
        {
            if (!TryNumber(Path.GetExtension(file)[1..], out var end))
            {
                Delete(key);
                return false;
            }
            dates[end] = file;
        }
        if (dates.Count == 0) return false;

        var (found, latest) = dates.Last();
        var hashPart = Path.GetFileNameWithoutExtension(latest)[key.Length..].TrimStart('.');
        if (!TryNumber(hashPart, out var version) || version != hash || found < date) return false;

        path = latest;
        expiration = found;
        return true;
    }

    static bool TryNumber(string text, out long number) =>
        long.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out number);

    SeekableAesStream Open(string path, FileMode mode, string key)
    {
        var file = new FileStream(path, mode, mode == FileMode.Open ? FileAccess.Read : FileAccess.Write);
        return new(file, pass.ToPlainText(), Encoding.UTF8.GetBytes(key));
    }
}
