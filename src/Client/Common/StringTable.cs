namespace Varnel.Ostrel;

/// <summary>The texts of one locale by their keys.</summary>
public sealed class StringTable : Thing
{
    [FromTemplate] List<Entry> entries = [];

    public string? Find(string key) => entries.Find(entry => entry.key == key)?.text;

    public sealed class Entry
    {
        [FromTemplate] public string key = "";
        [FromTemplate] public string text = "";
    }
}
