using System.Text.Json;

namespace Engine;

/// <summary>Plain strings that outlive the program.</summary>
public static class Prefs
{
    static Dictionary<string, string>? values;
    static bool changed;

    static Dictionary<string, string> Values => values ??= Load();
    static string FilePath => Path.Combine(Files.Data, "prefs.json");

    public static bool Has(string key) => Values.ContainsKey(key);

    public static string Get(string key, string fallback = "") => Values.GetValueOrDefault(key, fallback);

    public static void Set(string key, string value)
    {
        if (Values.TryGetValue(key, out string? old) && old == value) return;

        Values[key] = value;
        changed = true;
    }

    public static void Delete(string key) => changed |= Values.Remove(key);

    /// <summary>Everything is on disk when this returns.</summary>
    public static void Save()
    {
        if (!changed) return;

        Disk.Replace(FilePath, JsonSerializer.SerializeToUtf8Bytes(Values));
        changed = false;
    }

    internal static void Forget()
    {
        values = null;
        changed = false;
    }

    static Dictionary<string, string> Load()
    {
        string path = FilePath;
        if (!File.Exists(path)) return [];

        try
        {
            var loaded = JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllBytes(path));
            return loaded ?? throw new JsonException("It holds nothing.");
        }
        catch (JsonException error)
        {
            Disk.SetAside(path, error);
            return [];
        }
    }
}
