namespace Engine;

/// <summary>Files that come with the program.</summary>
static class Installed
{
    /// <summary>Installed programs have them beside them, a source tree has them in its build folder.</summary>
    public static string? Find(string file)
    {
        var beside = Path.Combine(AppContext.BaseDirectory, file);
        if (File.Exists(beside)) return beside;

        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
        {
            var built = Path.Combine(folder.FullName, "build", file);
            if (File.Exists(built)) return built;
        }
        return null;
    }
}
