namespace Varnel.Ostrel;

using Corvel.Asset;

/// <summary>Remote pictures on the disk, one file each, named "key.tag" by the server's tag.</summary>
sealed class RawImageCache
{
    static readonly TimeSpan unused = TimeSpan.FromDays(30);

    readonly string folder;
    readonly Dictionary<string, string> tags = [];

    public RawImageCache(string folder)
    {
        this.folder = Path.GetFullPath(folder);
        Reload();
    }

    /// <summary>The file and its tag, if there is one.</summary>
    public (string Path, string Tag)? Find(string key)
    {
        if (!tags.TryGetValue(key, out var tag)) return null;

        var path = Place(key, tag)!;
        try
        {
            File.SetLastAccessTimeUtc(path, DateTime.UtcNow);
            return (path, tag);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            // Gone or out of reach: the picture is fetched again.
            tags.Remove(key);
            return null;
        }
    }

    /// <summary>Replaces the key's older file once the new one is whole. On a full disk the picture is fetched again next time.</summary>
    public async Task SaveAsync(string key, string tag, byte[] bytes)
    {
        if (tags.GetValueOrDefault(key) == tag || Place(key, tag) is not { } path) return;

        try
        {
            await Loop.Background(() =>
            {
                // Names with more than one dot don't count.
                var fresh = $"{path}.new";
                File.WriteAllBytes(fresh, bytes);
                File.Move(fresh, path, overwrite: true);
            });
            if (tags.TryGetValue(key, out var old) && old != tag) File.Delete(Place(key, old)!);
            tags[key] = tag;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{key} isn't kept: {failure.Message}");
        }
    }

    public void Remove(string key)
    {
        if (tags.Remove(key, out var tag)) Delete(Place(key, tag)!);
    }

    /// <summary>Deletes what hasn't been looked at for a month, or everything.</summary>
    public void Clear(bool force)
    {
        foreach (var file in FindFiles())
            if (force || DateTime.UtcNow - File.GetLastAccessTimeUtc(file) > unused) Delete(file);
        Reload();
    }

    public void Reload()
    {
        tags.Clear();
        foreach (var file in FindFiles())
            if (Path.GetFileName(file).Split('.') is not [var key, var tag] || !tags.TryAdd(key, tag)) Delete(file);
    }

    /// <summary>A file that stays behind only takes room, which must not keep a picture from being fetched.</summary>
    static void Delete(string path)
    {
        try
        {
            File.Delete(path);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Note($"{Path.GetFileName(path)} isn't deleted: {failure.Message}");
        }
    }

    /// <summary>The system may have emptied its temporary folders meanwhile.</summary>
    string[] FindFiles() => Directory.GetFiles(Directory.CreateDirectory(folder).FullName);

    /// <summary>Null for names that can't be a file here: both parts come from servers.</summary>
    string? Place(string key, string tag) =>
        key != "" && tag != "" && !key.Contains('.') && !tag.Contains('.')
        && AssetPath.Below(folder, $"{key}.{tag}") is { } path && Path.GetDirectoryName(path) == folder
            ? path
            : null;
}
