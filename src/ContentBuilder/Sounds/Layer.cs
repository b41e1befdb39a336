/*
 * Parses one recipe line into the settings of a layer. The first word picks the source and is
 * followed by the numbers it needs; after that come named settings, each with its own values, in
 * any order. `Parse` owns the queue of words and lends `Set` a function that takes the next one,
 * so both consume the same line. What the line leaves out keeps its default, and a word that can't
 * be read is thrown as a fault of the line.
 */
namespace ContentBuilder.Sounds;

/// <summary>One line of a recipe: a source of sound and what shapes it. Times are in seconds.</summary>
sealed class Layer
{
    public LayerSource Source { get; private init; }
    public double Shape { get; private init; }
    public double Brightness { get; private init; }

    public Curve Pitch { get; private set; } = new([1], null, true);
    public bool InHertz { get; private set; }
    public Curve Level { get; private set; } = new([0], null, false);
    public double After { get; private set; }
    public double Attack { get; private set; } = 0.002;
    /// <summary>
    /// Null means that the line doesn't set it, which differs from a time of 0.
    /// </summary>
    public double? Ring { get; private set; }
    public double? Release { get; private set; }
    public double Touch { get; private set; }
    public int Copies { get; private set; } = 1;
    public double CopyCents { get; private set; }
    public double VibratoSpeed { get; private set; }
    public double VibratoCents { get; private set; }
    public double VibratoFrom { get; private set; }
    public List<Filter> Filters { get; } = [];

    public static Layer Parse(SourceLine line)
    {
        var words = new Queue<string>(line.Words);
        // Initializers run in the order written, so the first number after "fm" or "string" is the
        // shape and the second the brightness.
        var layer = words.Dequeue() switch
        {
            "sine" => new Layer { Source = LayerSource.Sine },
            "noise" => new Layer { Source = LayerSource.Noise },
            "wave" => new Layer { Source = LayerSource.Wave, Shape = Number() },
            "fm" => new Layer { Source = LayerSource.Fm, Shape = Number(), Brightness = Number() },
            "string" => new Layer { Source = LayerSource.String, Shape = Number(), Brightness = Number() },
            var other => throw line.Fault($"there is no source '{other}'"),
        };
        // `Set` takes as many words as the setting needs, which leaves the next name at the front.
        // A repeated setting replaces the earlier one, but filters add up in the order of the
        // line.
        while (words.TryDequeue(out var name))
            layer.Set(name, line, Word);
        return layer;

        string Word() => words.TryDequeue(out var word) ? word : throw line.Fault("the line ends too early");
        double Number() => line.Number(Word());
    }

    void Set(string name, SourceLine line, Func<string> word)
    {
        switch (name)
        {
            case "pitch":
                var pitch = word();
                // The ending closes the whole word, even behind a time: "900>300/80hz" is read as
                // "900>300/80" in hertz.
                InHertz = pitch.EndsWith("hz");
                Pitch = Curve.Parse(InHertz ? pitch[..^2] : pitch, line, true);
                break;
            // Not in ratio, so levels may be 0 or negative.
            case "level": Level = Curve.Parse(word(), line, false); break;
            case "after": After = Milliseconds(); break;
            case "attack": Attack = Milliseconds(); break;
            case "ring": Ring = Milliseconds(); break;
            case "release": Release = Milliseconds(); break;
            case "touch": Touch = Number(); break;
            case "copies":
                // Fractions are cut off and the count is kept within 1 to 16: 2.9 gives 2, and 0
                // gives 1.
                Copies = Math.Clamp((int)Number(), 1, 16);
                CopyCents = Number();
                break;
            case "vibrato":
                VibratoSpeed = Number();
                VibratoCents = Number();
                VibratoFrom = Milliseconds();
                break;
            case "low": Filters.Add(new Filter(FilterKind.Low, Curve.Parse(word(), line, true))); break;
            case "high": Filters.Add(new Filter(FilterKind.High, Curve.Parse(word(), line, true))); break;
            // The filter divides by this width, so it is held at 0.1 or more.
            case "band": Filters.Add(new Filter(FilterKind.Band, Curve.Parse(word(), line, true), Math.Max(0.1, Number()))); break;
            default: throw line.Fault($"there is no '{name}'");
        }

        double Number() => line.Number(word());
        // Recipes give milliseconds, layers keep seconds: 250 becomes 0.25. Zero is allowed.
        double Milliseconds() => Number() is >= 0 and var time ? time / 1000 : throw line.Fault($"'{name}' can't be below 0");
    }
}
