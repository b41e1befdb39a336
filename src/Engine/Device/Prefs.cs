namespace Engine;

using System.Text;
using System.Text.Json;

/// <summary>Plain strings that outlive the program.</summary>
public static class Prefs
{
    // Each value has a line of its own, so that a damaged file loses only what was hit.
    static readonly JsonSerializerOptions lines = new() { WriteIndented = true, NewLine = "\n" };

    static Dictionary<string, string>? values;
    static bool changed;

    static Dictionary<string, string> Values => values ??= Load();
    static string FilePath => Path.Combine(Files.Data, "prefs.json");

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

        Disk.Replace(FilePath, JsonSerializer.SerializeToUtf8Bytes(Values, lines));
        changed = false;
    }

    internal static void Forget()
    {
        values = null;
        changed = false;
    }

    static Dictionary<string, string> Load()
    {
        var path = FilePath;
        if (!File.Exists(path)) return [];

        var file = File.ReadAllBytes(path);
        try
        {
            return JsonSerializer.Deserialize<Dictionary<string, string>>(file) ?? throw new JsonException("It holds nothing.");
        }
        catch (JsonException error)
        {
            Disk.SetAside(path, error);
            var rescued = Rescue(file);
            Disk.Replace(path, JsonSerializer.SerializeToUtf8Bytes(rescued, lines));
            return rescued;
        }
    }

    static Dictionary<string, string> Rescue(byte[] file)
    {
        var rescued = new Dictionary<string, string>();
        foreach (string line in Encoding.UTF8.GetString(file).Split('\n'))
            try
            {
                foreach (var (key, value) in JsonSerializer.Deserialize<Dictionary<string, string>>($"{{{line.Trim().TrimEnd(',')}}}")!)
                    if (value != null) rescued[key] = value;
            }
            catch (JsonException)
            {
                // The whole file's error has been reported.
            }
        return rescued;
    }
}
