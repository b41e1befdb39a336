/*
 * Holds one log message and formats it for the list or the clipboard.
 */
namespace Varnel.Ostrel.Develop;

public readonly record struct LogItem(string Date, LogLevel Type, string Body)
{
    const int LongestLine = 500;

    /// <summary>One line with markup, for the list.</summary>
    public string ToLogString()
    {
        var color = Type switch
        {
            LogLevel.Log => "black",
            LogLevel.Warning => "yellow",
            _ => "red",
        };
        var line = $"{Date} [<color={color}>{Type}</color>] {Body.Replace("\n", "")}";
        // The limit of 500 counts the date and markup too, and line breaks were removed
        // beforehand: "a\nb" shows as "ab".
        return line[..Math.Min(line.Length, LongestLine)];
    }

    public string ToCopyString() => $"{Date} [{Type}] {Body}";
}
