namespace ContentBuilder.Sounds;

/// <summary>A chord's bass and its three upper notes, as pitch classes.</summary>
sealed record Chord(int Bass, int[] Upper)
{
    static readonly Dictionary<string, int[]> Kinds = new()
    {
        [""] = [0, 4, 7],
        ["m"] = [0, 3, 7],
        ["sus"] = [0, 5, 7],
        ["6"] = [4, 7, 9],
        ["7"] = [4, 7, 10],
        ["maj7"] = [4, 7, 11],
        ["m7"] = [3, 7, 10],
        ["7sus"] = [5, 7, 10],
    };

    public static Chord Parse(string name, SourceLine line)
    {
        var slash = name.IndexOf('/');
        var upper = slash < 0 ? name : name[..slash];
        var rootLength = upper is [_, '#', ..] ? 2 : 1;
        if (upper.Length < rootLength || Pitch.Class(upper[..rootLength].ToLowerInvariant()) is not { } root
            || !Kinds.TryGetValue(upper[rootLength..], out var steps))
            throw line.Fault($"there is no chord '{name}'");
        var bass = slash < 0 ? root : Pitch.Class(name[(slash + 1)..].ToLowerInvariant()) ?? throw line.Fault($"'{name}' has no bass");
        return new Chord(bass, [.. steps.Select(step => (root + step) % 12)]);
    }

    /// <summary>
    /// 0 is the bass, 1 to 3 the upper notes in the order in which they lie above <paramref name="high"/>, 4 the first an octave up.
    /// </summary>
    public int Note(int number, int low, int high)
    {
        if (number == 0)
            return Pitch.FirstFrom(low, Bass);
        var notes = Upper.Select(pitch => Pitch.FirstFrom(high, pitch)).Order().ToArray();
        return notes[(number - 1) % 3] + 12 * ((number - 1) / 3);
    }
}
