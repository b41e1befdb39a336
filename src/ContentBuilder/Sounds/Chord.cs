/*
 * Turns a chord's name into pitch classes and those into playable notes. `Parse` reads root, kind
 * and an optional bass after a slash, `Up` transposes the result, and `Note` places a numbered
 * note at or above a given pitch.
 */
namespace ContentBuilder.Sounds;

/// <summary>A chord's bass and its three upper notes, as pitch classes.</summary>
sealed record Chord(int Bass, int[] Upper)
{
    /// <summary>
    /// Semitones above the root. There is room for three, so sevenths and sixths leave the root to
    /// the bass, and "9" drops the fifth too.
    /// </summary>
    static readonly Dictionary<string, int[]> Kinds = new()
    {
        [""] = [0, 4, 7],
        ["m"] = [0, 3, 7],
        ["dim"] = [0, 3, 6],
        ["aug"] = [0, 4, 8],
        ["sus"] = [0, 5, 7],
        ["add9"] = [2, 4, 7],
        ["6"] = [4, 7, 9],
        ["m6"] = [3, 7, 9],
        ["7"] = [4, 7, 10],
        ["maj7"] = [4, 7, 11],
        ["m7"] = [3, 7, 10],
        ["7sus"] = [5, 7, 10],
        ["m7b5"] = [3, 6, 10],
        ["dim7"] = [3, 6, 9],
        ["9"] = [2, 4, 10],
        ["7b9"] = [1, 4, 10],
        ["maj9"] = [2, 4, 11],
        ["m9"] = [2, 3, 10],
    };

    public static Chord Parse(string name, SourceLine line)
    {
        var slash = name.IndexOf('/');
        var upper = slash < 0 ? name : name[..slash];
        // A sign belongs to the root: "Bb7" splits into "Bb" and "7".
        var rootLength = upper is [_, '#' or 'b', ..] ? 2 : 1;
        if (upper.Length < rootLength || Pitch.Class(upper[..rootLength].ToLowerInvariant()) is not { } root
            || !Kinds.TryGetValue(upper[rootLength..], out var steps))
            throw line.Fault($"there is no chord '{name}'");
        var bass = slash < 0 ? root : Pitch.Class(name[(slash + 1)..].ToLowerInvariant()) ?? throw line.Fault($"'{name}' has no bass");
        // Wraps into one octave: root 9 with "m7" gives 0, 4 and 7.
        return new Chord(bass, [.. steps.Select(step => (root + step) % 12)]);
    }

    /// <summary>
    /// Adding 12 keeps the remainder from going negative for shifts down to -12.
    /// </summary>
    public Chord Up(int semitones) => new((Bass + semitones + 12) % 12, [.. Upper.Select(pitch => (pitch + semitones + 12) % 12)]);

    /// <summary>
    /// 0 is the bass, 1 to 3 the upper notes in the order in which they lie above <paramref name="high"/>, 4 the first an octave up.
    /// </summary>
    public int Note(int number, int low, int high)
    {
        if (number == 0)
            return Pitch.FirstFrom(low, Bass);
        var notes = Upper.Select(pitch => Pitch.FirstFrom(high, pitch)).Order().ToArray();
        // Number 5 gives index 1 and one octave: the second note, 12 semitones up.
        return notes[(number - 1) % 3] + 12 * ((number - 1) / 3);
    }
}
