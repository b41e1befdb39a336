/*
 * Finds names in the JSON files of two folders that lead to nothing in the content folder. The
 * private Faults reads a file token by token, turns each string under a known field into a place
 * and asks whether it exists. Sounds are answered from a set of keys, everything else by Exists
 * from the disk.
 */
using System.Text.Json;
using ContentBuilder.Master;
using ContentBuilder.Sounds;

namespace ContentBuilder.Checks;

/// <summary>What the world's rules and the program's code name must be there. "required/" lists what only code knows.</summary>
static class NameCheck
{
    static readonly string[] folders = ["world/rules", "required"];

    /// <summary>Where the things lie that fields of these names hold; what ends in a dot may have any extension.</summary>
    static readonly Dictionary<string, Func<string, string>> places = new()
    {
        ["looks"] = name => $"looks/{name}.json",
        ["look"] = name => $"looks/{name}.json",
        ["rooms"] = name => $"rooms/{name}.json",
        ["room"] = name => $"rooms/{name}.json",
        ["itemId"] = id => $"items/{id}",
        ["items"] = id => $"items/{id}",
        ["portraits"] = picture => picture,
        ["picture"] = picture => picture,
        ["assets"] = name => $"builtin/{name}.",
        ["pages"] = name => $"pages/{name}.",
        ["clips"] = name => $"clips/{name}.xml",
        ["sounds"] = key => $"sounds/{key}",
    };

    public static IEnumerable<ContentException> Faults(string content)
    {
        // Built when the first sound is asked for, then shared by all files. The prefix makes the
        // entries equal to what places returns.
        var sounds =
            new Lazy<HashSet<string>>(() => [.. SoundFolder.Find(Path.Combine(content, "sounds")).Select(sound => $"sounds/{sound.Key}")]);
        var files = folders.SelectMany(folder => MasterTables.Files(Path.Combine(content, folder), "*.json"));
        return files.SelectMany(file => Faults(file, place => place.StartsWith("sounds/", StringComparison.Ordinal)
            ? sounds.Value.Contains(place) : Exists(Path.Combine(content, place))));
    }

    /// <summary>
    /// "pages/a." searches the folder "pages" for "a.*". Other paths may be a file or a folder, as
    /// an item is named without an extension.
    /// </summary>
    static bool Exists(string path) => path.EndsWith('.')
        ? Path.GetDirectoryName(path)! is var folder && Directory.Exists(folder)
            && Directory.GetFiles(folder, Path.GetFileName(path) + "*").Length > 0
        : Path.Exists(path);

    /// <summary>
    /// Fills a list because C# allows no yield return inside a try block with a catch.
    /// </summary>
    static List<ContentException> Faults(string file, Func<string, bool> exists)
    {
        var faults = new List<ContentException>();
        var text = File.ReadAllBytes(file);
        var json =
            new Utf8JsonReader(text, new JsonReaderOptions { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip });
        var field = "";
        try
        {
            while (json.Read())
            {
                // The field stays set until the next property name, so each string of an array is
                // checked under the array's name.
                if (json.TokenType == JsonTokenType.PropertyName) field = json.GetString()!;
                else if (json.TokenType == JsonTokenType.String && places.TryGetValue(field, out var place)
                    && !exists(place(json.GetString()!)))
                {
                    // The reader gives a byte offset, so the line is the number of line feeds
                    // before it plus one.
                    var line = text.AsSpan(0, (int)json.TokenStartIndex).Count((byte)'\n') + 1;
                    faults.Add(new(file, line, $"{field}: there is no '{json.GetString()}'"));
                }
            }
        }
        catch (JsonException e)
        {
            // The exception counts lines from zero. Faults found before the broken spot are kept.
            faults.Add(new(file, (int)(e.LineNumber ?? 0) + 1, e.Message));
        }
        return faults;
    }
}
