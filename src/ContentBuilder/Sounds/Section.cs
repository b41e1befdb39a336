namespace ContentBuilder.Sounds;

/// <summary>Some bars of a score with the line of every part that plays in them. What it has from another sounds so many semitones higher.</summary>
sealed class Section(SourceLine source, Section? like, int up)
{
    readonly Dictionary<string, ScoreLine> lines = like == null ? [] : like.lines.ToDictionary(line => line.Key, line => line.Value.Raised(up));
    readonly HashSet<string> own = [];

    public int Bars => lines.Values.Select(line => line.Bars.Length).FirstOrDefault();
    public IEnumerable<ScoreLine> Lines => lines.Values;
    public ScoreLine? Find(string name) => lines.GetValueOrDefault(name);

    public void Add(ScoreLine line)
    {
        if (!own.Add(line.Name))
            throw line.Source.Fault($"{line.Name} has two lines");
        lines[line.Name] = line;
    }

    /// <summary>Fails unless all lines have the same number of bars.</summary>
    public void Check()
    {
        if (lines.Count == 0)
            throw source.Fault("the section is empty");
        if (lines.Values.FirstOrDefault(line => line.Bars.Length != Bars) is { } odd)
            throw odd.Source.Fault($"{odd.Name} has {odd.Bars.Length} bars, the lines before it have {Bars}");
    }
}
