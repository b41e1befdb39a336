namespace Engine;

using System.Text;
using System.Text.Json;

/// <summary>Plain strings that outlive the program. They are kept twice, each file with a checksum.</summary>
public static class Prefs
{
    const string ChecksumKey = "#";

    // Each value has a line of its own, so that a damaged file loses only what was hit.
    static readonly JsonSerializerOptions lines = new() { WriteIndented = true, NewLine = "\n" };

    static Dictionary<string, string>? values;
    static bool changed;
    static PrefsDamage? damage;

    /// <summary>Null if the file was whole.</summary>
    public static PrefsDamage? Damage
    {
        get
        {
            values ??= Load();
            return damage;
        }
    }

    static Dictionary<string, string> Values => values ??= Load();
    static string FilePath => Path.Combine(Files.Data, "prefs.json");
    static string CopyPath => Path.Combine(Files.Data, "prefs.copy.json");

    /// <summary>A copy, so that the values may change meanwhile.</summary>
    public static string[] Keys => [.. Values.Keys];

    public static bool Has(string key) => Values.ContainsKey(key);

    public static string Get(string key, string fallback = "") => Values.GetValueOrDefault(key, fallback);

    public static void Set(string key, string value)
    {
        if (Values.TryGetValue(key, out var old) && old == value) return;

        Values[key] = value;
        changed = true;
    }

    public static void Delete(string key) => changed |= Values.Remove(key);

    /// <summary>Everything is on disk when this returns.</summary>
    public static void Save()
    {
        if (!changed) return;

        Write(Values);
        changed = false;
    }

    internal static void Forget()
    {
        values = null;
        damage = null;
        changed = false;
    }

    static Dictionary<string, string> Load()
    {
        IOException? unreadable = null;
        byte[]? file = Read(FilePath), copy = Read(CopyPath);
        if (file is null && copy is null) return [];
        if (Checked(file) is { } whole)
        {
            if (!file.AsSpan().SequenceEqual(copy)) WriteCopy(file!);
            return whole;
        }

        var restored = Checked(copy);
        if (restored is null && unreadable is not null) throw unreadable;

        var hasContent = file is { Length: > 0 };
        if (!hasContent) Log.Error($"{FilePath} is missing, empty or can't be read");
        damage = new(Restored: restored is not null, KeptAs: hasContent ? Disk.SetAside(FilePath, "The checksum differs.") : null);
        restored ??= Rescue(hasContent ? file! : copy ?? []);
        Write(restored);
        return restored;

        // A file that the disk doesn't give counts as damaged, as long as the other one is whole.
        byte[]? Read(string path)
        {
            try
            {
                return File.Exists(path) ? File.ReadAllBytes(path) : null;
            }
            catch (IOException error)
            {
                unreadable = error;
                return [];
            }
        }
    }

    static void Write(Dictionary<string, string> all)
    {
        var file = JsonSerializer.SerializeToUtf8Bytes(new Dictionary<string, string>(all) { [ChecksumKey] = Checksum(all) }, lines);
        Disk.Replace(FilePath, file);
        WriteCopy(file);
    }

    /// <summary>Doesn't wait for the disk: a copy that a power cut or a full disk has spoilt is renewed at the next start.</summary>
    static void WriteCopy(byte[] file)
    {
        try
        {
            Disk.Replace(CopyPath, file, flush: false);
        }
        catch (IOException error)
        {
            Log.Error($"The second copy of the preferences wasn't written: {error.Message}");
        }
    }

    static string Checksum(Dictionary<string, string> all) => Crc.Of(JsonSerializer.SerializeToUtf8Bytes(all)).ToString("x8");

    /// <summary>Null if the file is missing or damaged.</summary>
    static Dictionary<string, string>? Checked(byte[]? file)
    {
        try
        {
            var all = file is null ? null : JsonSerializer.Deserialize<Dictionary<string, string>>(file);
            return all is not null && all.Remove(ChecksumKey, out var sum) && sum == Checksum(all) ? all : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    static Dictionary<string, string> Rescue(byte[] file)
    {
        var rescued = new Dictionary<string, string>();
        foreach (string line in Encoding.UTF8.GetString(file).Split('\n'))
            try
            {
                foreach (var (key, value) in JsonSerializer.Deserialize<Dictionary<string, string>>($"{{{line.Trim().TrimEnd(',')}}}")!)
                    if (value != null && key != ChecksumKey) rescued[key] = value;
            }
            catch (JsonException)
            {
                // The whole file's error has been reported.
            }
        return rescued;
    }
}
