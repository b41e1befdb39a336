/*
 * Parses all lines in the constructor and answers lookups from memory. Parse files each pair under
 * currentSection, which the latest header has set, so the order of lines matters. The typed
 * getters build on GetValue, and missing sections, missing names and unreadable values end in
 * defaults instead of exceptions.
 */
namespace Corvel;

using System.Globalization;
using System.Text.RegularExpressions;

/// <summary>Reads sections of names and values. What stands before the first section belongs to one without a name.</summary>
public sealed partial class IniFile
{
    /// <summary>
    /// The nameless section exists from the start, so that pairs before any header have a place to
    /// go.
    /// </summary>
    readonly OrderedDictionary<string, OrderedDictionary<string, string>> sections = new() { [""] = [] };
    string currentSection = "";

    public IniFile(string filePath) : this(File.ReadAllLines(filePath)) { }

    public IniFile(string[] contents)
    {
        foreach (var line in contents) Parse(line);
    }

    public IEnumerable<string> GetSections() => sections.Keys;

    public IEnumerable<string> GetKeys(string section) => GetContents(section).Keys;

    public IReadOnlyDictionary<string, string> GetContents(string section) => sections.GetValueOrDefault(section) ?? [];

    public string GetValue(string section, string key) => GetContents(section).GetValueOrDefault(key, "");

    /// <summary>
    /// Accepts "true" in any case; "1" and "yes" give false.
    /// </summary>
    public bool GetBoolean(string section, string key) => bool.TryParse(GetValue(section, key), out var value) && value;

    public int GetInt(string section, string key) =>
        int.TryParse(GetValue(section, key), NumberStyles.Integer, CultureInfo.CurrentCulture, out var value) ? value : 0;

    public float GetFloat(string section, string key) => float.TryParse(GetValue(section, key), out var value) ? value : 0;

    public double GetDouble(string section, string key) => double.TryParse(GetValue(section, key), out var value) ? value : 0;

    void Parse(string line)
    {
        if (line is "" or [';', ..]) return;

        // Pairs are tried before headers, so "[a=b]" is stored as name "[a" with value "b]". Lines
        // that match neither are ignored.
        if (RegexNameValue().Match(line) is { Success: true } pair)
        {
            // A repeated name overwrites the earlier value.
            sections[currentSection][pair.Groups["name"].Value.Trim()] = pair.Groups["value"].Value.Trim();
        }
        else if (RegexSection().Match(line) is { Success: true } header)
        {
            currentSection = header.Groups["section"].Value.Trim();
            // A section that is named again goes on filling its existing entries.
            sections.TryAdd(currentSection, []);
        }
    }

    [GeneratedRegex(@"^\s*\[(?<section>[^\]]+)\].*$", RegexOptions.Singleline | RegexOptions.CultureInvariant)]
    private static partial Regex RegexSection();

    /// <summary>
    /// The name ends at the first "=", and the value ends before whitespace followed by ";". So "a
    /// = b;c ; d" gives "a" and "b;c".
    /// </summary>
    [GeneratedRegex(@"^\s*(?<name>[^=]+)=(?<value>.*?)(\s+;(?<comment>.*))?$", RegexOptions.Singleline | RegexOptions.CultureInvariant)]
    private static partial Regex RegexNameValue();
}
