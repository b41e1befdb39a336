/*
 * Reads a score file into settings, parts and sections, and checks it as it goes. Lines before the
 * first '[' go to Set or are kept as orders; from there on they belong to the section begun last.
 * Parts must therefore stand above the sections, whose lines Check compares with them. Orders are
 * resolved and bar counts checked once the whole file is read.
 */
namespace ContentBuilder.Sounds;

/// <summary>A piece of music or a composed effect: its parts, and the sections that its takes play.</summary>
sealed class Score
{
    readonly Dictionary<string, Section> sections = [];

    public double Tempo { get; private set; } = 100;
    public int Beats { get; private set; } = 4;
    /// <summary>
    /// The share of a beat at which its second half begins; 0.5 is even.
    /// </summary>
    public double Swing { get; private set; } = 0.5;
    /// <summary>
    /// Seconds by which the renderer scales the random shift of each tone's start.
    /// </summary>
    public double Loose { get; private set; }
    public int Seed { get; private set; }
    public bool Loop { get; private set; }
    public RoomSize? Room { get; private set; }
    public double? Loud { get; private set; }
    public List<Part> Parts { get; } = [];

    /// <summary>The sections in the order in which each take plays them.</summary>
    public List<List<Section>> Takes { get; } = [];

    public static Score Read(string file)
    {
        var score = new Score();
        Section? section = null;
        var orders = new List<SourceLine>();
        foreach (var line in SourceLine.Read(file))
        {
            if (line.Text[0] == '[')
                section = score.Begin(line);
            else if (section != null)
                section.Add(score.Check(new ScoreLine(line)));
            else if (line.Words[0] == "order")
                orders.Add(line);
            else
                score.Set(line, file);
        }
        if (orders.Count == 0)
            throw new ContentException(file, 1, "the score has no order");
        // Each order line becomes a take. Resolving them here lets an order name sections that
        // stand below it.
        foreach (var order in orders)
            score.Takes.Add([.. order.Words.Skip(1).Select(name =>
                score.sections.GetValueOrDefault(name) ?? throw order.Fault($"there is no section '{name}'"))]);
        foreach (var each in score.sections.Values)
            each.Check();
        return score;
    }

    Section Begin(SourceLine line)
    {
        var words = line.Text.Trim('[', ']').Split(' ', StringSplitOptions.RemoveEmptyEntries);
        // '[B like A up 2]' gives B the lines of A, two semitones higher.
        var (other, up) = words switch
        {
            [_] => (null, 0),
            [_, "like", var name] => (name, 0),
            [_, "like", var name, "up", var semitones] => (name, (int)Within(line, semitones, -12, 12)),
            _ => throw line.Fault("expected [NAME], [NAME like OTHER] or [NAME like OTHER up SEMITONES]"),
        };
        // Section copies the other's lines when it is made, so the other must stand above, where
        // its lines are complete.
        var like = other == null ? null : sections.GetValueOrDefault(other) ?? throw line.Fault($"there is no section '{other}' above");
        var section = new Section(line, like, up);
        return sections.TryAdd(words[0], section) ? section : throw line.Fault($"there are two sections '{words[0]}'");
    }

    ScoreLine Check(ScoreLine line)
    {
        // Parses the chords only to report a wrong name at once; Performance parses them again
        // when digits need them.
        if (line.Name == "chords")
            foreach (var name in line.Bars.SelectMany(bar => bar).Where(name => name != "-"))
                Chord.Parse(name, line.Source);
        else if (line.Name != "tempo" && Parts.All(part => part.Name != line.Name))
            throw line.Source.Fault($"there is no part '{line.Name}'");
        return line;
    }

    void Set(SourceLine line, string file)
    {
        switch (line.Words)
        {
            case ["key", var key]: Chord.Parse(key, line); break;
            case ["tempo", var tempo]: Tempo = Within(line, tempo, 20, 400); break;
            case ["beats", var beats]: Beats = (int)Within(line, beats, 1, 16); break;
            // Swing comes in percent and loose in milliseconds: 60 becomes 0.6, and 20 becomes
            // 0.02 seconds.
            case ["swing", var swing]: Swing = Within(line, swing, 30, 80) / 100; break;
            case ["loose", var loose]: Loose = Within(line, loose, 0, 100) / 1000; break;
            case ["seed", var seed]: Seed = (int)Within(line, seed, 0, int.MaxValue); break;
            case ["loop"]: Loop = true; break;
            case ["room", ..]: Room = RoomSize.Parse(line); break;
            case ["loud", var loud]: Loud = line.Number(loud); break;
            case ["part", ..]: Parts.Add(Part.Parse(line, file)); break;
            default: throw line.Fault($"'{line.Text}' isn't understood");
        }
    }

    /// <summary>
    /// Both limits are allowed; NaN fails the comparison and so ends in the fault too.
    /// </summary>
    static double Within(SourceLine line, string word, double least, double most) =>
        line.Number(word) is var value && value >= least && value <= most
            ? value
            : throw line.Fault($"{word} isn't between {least} and {most}");
}
