/*
 * Reads a score's 'part' line into a player with its recipe, level, pan and note range. Parse
 * takes the fixed words first, then the options in any order, and Find looks up the recipe file
 * that Recipe.Read loads.
 */
namespace ContentBuilder.Sounds;

/// <summary>One player of a score. Chord notes lie from <see cref="Low"/> (the bass) and <see cref="High"/> (the others) upwards.</summary>
sealed record Part(string Name, Recipe Recipe, double Level, double Pan, int Low, int High)
{
    public static Part Parse(SourceLine line, string scoreFile)
    {
        if (line.Words is not [_, var name, var recipe, var level, ..])
            throw line.Fault("expected a name, a recipe and dB");
        // Without options the part sits in the middle, and its chord notes lie from 48 (c3) and 60
        // (c4).
        var (pan, low, high) = (0.0, 48, 60);
        for (var rest = line.Words.AsSpan(4); rest.Length > 0;)
        {
            switch (rest)
            {
                case ["pan", var place, ..]:
                    pan = line.Number(place);
                    rest = rest[2..];
                    break;
                // 'from c2 pan 20' must not take 'pan' for the second note, so it falls to the
                // next case, where c2 serves both.
                case ["from", var lowest, var highest, ..] when highest != "pan":
                    low = Pitch.Parse(lowest, line);
                    high = Pitch.Parse(highest, line);
                    rest = rest[3..];
                    break;
                case ["from", var lowest, ..]:
                    low = high = Pitch.Parse(lowest, line);
                    rest = rest[2..];
                    break;
                default: throw line.Fault($"there is no '{rest[0]}'");
            }
        }
        return new Part(name, Recipe.Read(Find(recipe, scoreFile, line)), line.Number(level), pan, low, high);
    }

    static string Find(string recipe, string scoreFile, SourceLine line)
    {
        var folder = Path.GetDirectoryName(Path.GetFullPath(scoreFile))!;
        // The score's own folder comes first, so a recipe there wins over a shared one of the same
        // name.
        string[] places = [folder, .. SoundFolder.InstrumentsFor(scoreFile) is { } shared ? [shared] : Array.Empty<string>()];
        return places.Select(place => Path.Combine(place, recipe + ".recipe")).FirstOrDefault(File.Exists)
            ?? throw line.Fault($"there is no recipe '{recipe}'");
    }
}
