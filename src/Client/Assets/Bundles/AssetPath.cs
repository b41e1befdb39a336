namespace Corvel.Asset;

/// <summary>Joins addresses and paths alike, always with "/".</summary>
static class AssetPath
{
    public static string Join(params ReadOnlySpan<string> parts)
    {
        var path = "";
        foreach (var part in parts)
        {
            if (part.StartsWith('/')) path = part;
            else if (part != "") path += path is "" || path.EndsWith('/') ? part : "/" + part;
        }
        return path;
    }

    /// <summary>The file of that name below the folder. Null if the name, which a server gave, leads out of it.</summary>
    public static string? Below(string folder, string name)
    {
        if (name.Contains('\0')) return null;

        var root = Path.GetFullPath(folder);
        var path = Path.GetFullPath(Path.Combine(root, name));
        return path.StartsWith(root + Path.DirectorySeparatorChar, StringComparison.Ordinal) ? path : null;
    }
}
