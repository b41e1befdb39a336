namespace ContentBuilder.Sounds;

/// <summary>Finds the sounds of a content folder: one file for each key, and keys that share another's sound.</summary>
public static class SoundFolder
{
    static readonly string[] Groups = ["bgm", "se", "jingle", "voice"];
    static readonly string[] Kinds = [".score", ".recipe", ".ogg"];

    public static IReadOnlyList<SoundFile> Find(string folder)
    {
        var instruments = Files(Path.Combine(folder, "instruments"));
        var sounds = new SortedDictionary<string, SoundFile>(StringComparer.Ordinal);
        foreach (var file in Groups.SelectMany(group => Files(Path.Combine(folder, group))))
        {
            var key = Path.GetFileNameWithoutExtension(file);
            var inputs = file.EndsWith(".score") ? [file, .. instruments] : new[] { file };
            if (!key.StartsWith(Path.GetFileName(Path.GetDirectoryName(file)) + "_"))
                throw new ContentException(file, 1, "the name must begin with its folder's");
            if (!sounds.TryAdd(key, new SoundFile(key, file, inputs)))
                throw new ContentException(file, 1, $"{key} has two sources");
        }
        AddShared(Path.Combine(folder, "shared.txt"), sounds);
        return [.. sounds.Values];
    }

    public static bool IsSound(string file) => Kinds.Contains(Path.GetExtension(file));

    /// <summary>The nearest "instruments" or "sounds/instruments" above a score, wherever in the content it lies.</summary>
    public static string? InstrumentsFor(string score)
    {
        for (var folder = new FileInfo(score).Directory; folder is not null; folder = folder.Parent)
        {
            string[] places = [Path.Combine(folder.FullName, "instruments"), Path.Combine(folder.FullName, "sounds", "instruments")];
            if (places.FirstOrDefault(Directory.Exists) is { } found) return found;
        }
        return null;
    }

    /// <summary>Every file that a sound outside the sound folder depends on.</summary>
    public static IEnumerable<string> InputsOf(string file) =>
        file.EndsWith(".score") && InstrumentsFor(file) is { } shared ? [.. Files(Path.GetDirectoryName(file)!), .. Files(shared)] : [file];

    /// <summary>Each line: a key without a sound of its own, and the key whose sound it has.</summary>
    static void AddShared(string file, SortedDictionary<string, SoundFile> sounds)
    {
        foreach (var line in SourceLine.Read(file))
        {
            if (line.Words is not [var key, var owner])
                throw line.Fault("expected two keys");
            if (!sounds.TryGetValue(owner, out var sound))
                throw line.Fault($"there is no sound {owner}");
            if (!sounds.TryAdd(key, sound with { Key = key, Inputs = [file, .. sound.Inputs] }))
                throw line.Fault($"{key} has a sound of its own");
        }
    }

    static string[] Files(string folder) => Directory.Exists(folder)
        ? [.. Directory.GetFiles(folder).Where(IsSound).Order(StringComparer.Ordinal)]
        : [];
}
