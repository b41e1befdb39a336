namespace ContentBuilder.Sounds;

/// <summary>Notes as numbers of semitones; a4 is 69.</summary>
static class Pitch
{
    const string Names = "c d ef g a b";

    public static double Frequency(double note) => 440 * Math.Pow(2, (note - 69) / 12);

    /// <summary>"f#3" as 54.</summary>
    public static int Parse(string name, SourceLine line)
    {
        if (name.Length is 2 or 3 && name[^1] is >= '0' and <= '8' && Class(name[..^1]) is { } pitch)
            return 12 * (name[^1] - '0' + 1) + pitch;
        throw line.Fault($"'{name}' is no note");
    }

    /// <summary>"f#" as 6, "bb" as 10, null for anything else.</summary>
    public static int? Class(string name) => name switch
    {
        [var letter] when letter != ' ' && Names.IndexOf(letter) is >= 0 and var pitch => pitch,
        [var letter, '#'] when Class($"{letter}") is { } pitch => (pitch + 1) % 12,
        [var letter, 'b'] when Class($"{letter}") is { } pitch => (pitch + 11) % 12,
        _ => null,
    };

    /// <summary>The first note of a pitch class from a note upwards.</summary>
    public static int FirstFrom(int lowest, int pitch) => lowest + ((pitch - lowest) % 12 + 12) % 12;
}
