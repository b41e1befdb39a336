namespace Engine;

using System.Text;

/// <summary>The player's saved pictures, one folder for each album.</summary>
public static class Gallery
{
    const string Forbidden = "<>:\"/\\|?*";
    const int Longest = 80;

    public enum Result { Saved, Failed, Denied }

    /// <summary>Keeps a PNG or JPEG file under this name, or under the next free one like it. Denied without the right to write.</summary>
    public static Result Save(string album, string name, byte[] picture)
    {
        try
        {
            var folder = Directory.CreateDirectory(Path.Combine(Files.Pictures, Clean(album))).FullName;
            var ending = picture is [0xFF, 0xD8, ..] ? ".jpg" : ".png";
            var path = Path.Combine(folder, Clean(name) + ending);
            for (var i = 2; File.Exists(path); i++) path = Path.Combine(folder, $"{Clean(name)} ({i}){ending}");

            Disk.Replace(path, picture);
            return Result.Saved;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The picture \"{name}\" can't be saved: {failure.Message}");
            return failure is UnauthorizedAccessException ? Result.Denied : Result.Failed;
        }
    }

    /// <summary>A name that every disk takes and that leads to no other folder.</summary>
    static string Clean(string name)
    {
        var clean = new StringBuilder();
        foreach (var letter in name.EnumerateRunes())
        {
            if (clean.Length >= Longest) break;

            var bad = Rune.IsControl(letter) || letter.IsAscii && Forbidden.Contains((char)letter.Value);
            clean.Append(bad ? "_" : letter.ToString());
        }
        var text = clean.ToString().Trim(' ', '.');
        return text == "" ? "picture" : text;
    }
}
