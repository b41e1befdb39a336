/*
 * Splits a score line at '|' into a name with a mark and the signs of each bar, with repeats
 * filled in. 'lead p>f | c4 . | % |' gives two equal bars, played at -10 and 0 dB. Raised makes a
 * copy for a section that builds on another; copies and repeats share their arrays of signs, so
 * these must not be changed in place.
 */
namespace ContentBuilder.Sounds;

/// <summary>What one part plays in a section: a mark, then the signs of each bar.</summary>
sealed class ScoreLine
{
    static readonly Dictionary<string, double> Marks = new() { ["pp"] = -14, ["p"] = -10, ["mp"] = -6, ["mf"] = -3, ["f"] = 0 };

    readonly double from, to;

    public SourceLine Source { get; }
    public string Name { get; }
    public string[][] Bars { get; }

    /// <summary>Semitones by which it sounds higher than it is written.</summary>
    public int Up { get; private init; }

    public ScoreLine(SourceLine source)
    {
        Source = source;
        var pieces = source.Text.Split('|');
        // The line must end with '|', which leaves an empty last piece; with the name in front,
        // one bar makes three pieces.
        if (pieces.Length < 3 || pieces[^1].Trim() != "")
            throw source.Fault("expected bars between '|'");
        switch (pieces[0].Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            case [var name and ("chords" or "tempo")]: Name = name; break;
            case [var name, var marks] when marks.Split('>').All(Marks.ContainsKey):
                Name = name;
                from = Marks[marks.Split('>')[0]];
                to = Marks[marks.Split('>')[^1]];
                break;
            default: throw source.Fault("expected a part and a mark before the first '|'");
        }
        Bars = new string[pieces.Length - 2][];
        // Bars are filled from left to right, so a '%' can repeat a bar that was itself a repeat.
        for (var bar = 0; bar < Bars.Length; bar++)
            Bars[bar] = pieces[bar + 1].Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries) switch
            {
                [] => throw source.Fault($"bar {bar + 1} is empty"),
                ["%"] => Earlier(bar, 1),
                ["%%"] => Earlier(bar, 2),
                var signs => signs,
            };
    }

    ScoreLine(ScoreLine other) => (Source, Name, Bars, from, to) = (other.Source, other.Name, other.Bars, other.from, other.to);

    public ScoreLine Raised(int semitones) => semitones == 0 ? this : new(this) { Up = Up + semitones };

    /// <summary>
    /// From p to f over five bars, bar 2 gets -10 + 10 * 2 / 4 = -5; a single bar has no way to go
    /// and stays at the first mark.
    /// </summary>
    public double Decibels(int bar) => Bars.Length > 1 ? from + (to - from) * bar / (Bars.Length - 1) : from;

    string[] Earlier(int bar, int back) => bar >= back ? Bars[bar - back] : throw Source.Fault($"bar {bar + 1} has nothing to repeat");
}
