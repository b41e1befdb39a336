namespace ContentBuilder.Sounds;

using System.Globalization;

/// <summary>One line of a sound's source, split at white space.</summary>
public sealed class SourceLine(string file, int number, string text)
{
    public string Text => text;
    public string[] Words { get; } = text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);

    /// <summary>All lines that aren't empty and aren't comments; none when the file doesn't exist.</summary>
    public static IEnumerable<SourceLine> Read(string file) => !File.Exists(file) ? [] :
        File.ReadAllLines(file)
            .Select((text, index) => new SourceLine(file, index + 1, text.Trim()))
            .Where(line => line.Text.Length > 0 && line.Text[0] != '#');

    public ContentException Fault(string fault) => new(file, number, fault);

    public double Number(string word) =>
        double.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out var value) && double.IsFinite(value)
            ? value
            : throw Fault($"'{word}' is no number");
}
