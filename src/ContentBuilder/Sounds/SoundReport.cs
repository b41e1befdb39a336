/*
 * Prints a table of measurements taken from rendered sounds, then the balance of the parts within
 * each chosen score. Write picks the sounds and renders the music to compare them with; Lines
 * turns each take of a sound into a row through Line, while Parts plays a score one part at a
 * time. The measuring runs in parallel, but the queries are ordered, so rows come out in the order
 * of the sounds, and only the calling thread writes to the output.
 */
namespace ContentBuilder.Sounds;

using System.Globalization;

/// <summary>Prints what can be known of sounds without hearing them.</summary>
public static class SoundReport
{
    /// <summary>What the mixer gives each group while the player's volumes are full.</summary>
    static readonly Dictionary<string, double> MixerVolume = new() { ["bgm"] = 0, ["jingle"] = -3, ["voice"] = -5, ["se"] = -5 };

    /// <summary>The first octave that small loudspeakers play, from 350 Hz.</summary>
    const int FirstOctave = 3;

    /// <summary>Measures the sounds whose keys contain one of the words, or all.</summary>
    public static void Write(string folder, IReadOnlyList<string> words, TextWriter output)
    {
        // Keys can share a source; the first one found stands for them, and the words are matched
        // against that key alone.
        var sounds = SoundFolder.Find(folder).Where(sound => Path.GetExtension(sound.Source) != ".ogg")
            .DistinctBy(sound => sound.Source).ToArray();
        var chosen = sounds.Where(sound => words.Count == 0 || words.Any(sound.Key.Contains)).ToArray();
        // The tunes only serve the column "heard", which stays blank for music, so they aren't
        // rendered when nothing but music is chosen.
        var music = chosen.All(sound => sound.Group == "bgm") ? []
            : sounds.Where(sound => sound.Group == "bgm").AsParallel()
                .Select(sound => new Spectrum(SoundRenderer.Mixdown(sound.Source).First())).ToArray();
        output.WriteLine($"{"",-24} {"s",7} {"loud",6} {"peak",6} {"end",6} {"<120",6} {"fall",6} {">4k",6} {"mono",6} {"heard",6}");
        foreach (var text in chosen.AsParallel().AsOrdered().SelectMany(sound => Lines(sound, music)))
            output.WriteLine(text);
        foreach (var text in chosen.AsParallel().AsOrdered().Where(sound => sound.Source.EndsWith(".score")).Select(Parts))
            output.WriteLine(text);
    }

    static IEnumerable<string> Lines(SoundFile sound, Spectrum[] music) =>
        SoundRenderer.Mixdown(sound.Source).Select((mix, take) => Line(sound, take == 0 ? sound.Key : $"{sound.Key}.{take + 1}", mix, music));

    static string Line(SoundFile sound, string name, Mix mix, Spectrum[] music)
    {
        var (loudness, spectrum) = (new Loudness(mix), new Spectrum(mix));
        var values = new[]
        {
            sound.Group == "bgm" ? loudness.Gated : loudness.Loudest, Decibels(mix.Peak()), Decibels(End(mix)),
            spectrum.Share(0, 120), spectrum.Fall, spectrum.Share(4000, 24000), MonoLoss(mix),
        };
        // Against one tune, the octave where the sound stands out most counts: its loudest moment
        // there, less the level that the tune stays under for 80% of the time. The minimum then
        // picks the tune that hides the sound best. If the best octave leads by 9 dB over one tune
        // and by 5 dB over another, 5.0 is printed.
        var heard = sound.Group == "bgm" ? "" : Number(music.Select(tune => Enumerable.Range(FirstOctave, Spectrum.Octaves - FirstOctave)
            .Max(octave => spectrum.Octave(octave, 1) + MixerVolume[sound.Group] - tune.Octave(octave, 0.8))).DefaultIfEmpty(0).Min());
        var seconds = ((double)mix.Length / Mix.Rate).ToString("0.000", CultureInfo.InvariantCulture);
        return $"{name,-24} {seconds,7} {string.Join(' ', values.Select(Number))} {heard}";
    }

    /// <summary>How loud each part of a score is alone, against the whole.</summary>
    static string Parts(SoundFile sound)
    {
        var score = Score.Read(sound.Source);
        var performance = new Performance(score);
        var whole = new Mix();
        var parts = new List<double>();
        for (var part = 0; part < score.Parts.Count; part++)
        {
            var alone = new Mix();
            SoundRenderer.Play(alone, score, performance, part);
            parts.Add(new Loudness(alone).Gated);
            whole.Add(alone);
        }
        var all = new Loudness(whole).Gated;
        return $"{sound.Key,-24} {string.Join("  ", score.Parts.Select((part, i) => $"{part.Name} {Number(parts[i] - all).Trim()}"))}";
    }

    /// <summary>The loudest of the last 30 ms, where music must have fallen silent.</summary>
    static double End(Mix mix)
    {
        var peak = 0f;
        // A sound shorter than 30 ms is searched whole. An empty one leaves 0, which Decibels
        // turns into -180 instead of minus infinity.
        for (var i = Math.Max(0, mix.Length - Mix.Rate * 3 / 100); i < mix.Length; i++)
            peak = Math.Max(peak, Math.Max(Math.Abs(mix.Left[i]), Math.Abs(mix.Right[i])));
        return peak;
    }

    /// <summary>How much softer the mono sum is than the two channels.</summary>
    static double MonoLoss(Mix mix)
    {
        var (sides, sum) = (0.0, 0.0);
        for (var i = 0; i < mix.Length; i++)
        {
            // Equal channels end at 0 dB. A sound in one channel alone ends at -3, as its square
            // is halved here but quartered in the sum.
            sides += (mix.Left[i] * (double)mix.Left[i] + mix.Right[i] * (double)mix.Right[i]) / 2;
            sum += Math.Pow((mix.Left[i] + mix.Right[i]) / 2, 2);
        }
        return 10 * Math.Log10(sum / sides);
    }

    static double Decibels(double value) => 20 * Math.Log10(value + 1e-9);

    static string Number(double value) => value.ToString("0.0", CultureInfo.InvariantCulture).PadLeft(6);
}
